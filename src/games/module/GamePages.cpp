/*
 * Ties a form to the life of its page and the page to two messages: the form is shown whenever the
 * view becomes active and closed when the view is destroyed.
 */
#include "games/module/GamePages.h"

#include "core/module/MoxForm.h"
#include "ui/stack/UIManager.h"

DESCRIBE(GamePageView, brask::uikit::BaseView)
DESCRIBE(GamePageController, brask::uikit::BaseController)

void GamePageView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    mViewCfgData.mRootNodeLayer = UILayer::Popup;
    mViewCfgData.mPrefabPath = std::string("PersonCenter/") + page_;
}
void GamePageView::OnCreate() {
    BaseView::OnCreate();
    mview = Frame()->Get<MoxForm>();
}
void GamePageView::OnActive() {
    BaseView::OnActive();
    mview->ShowForm();
    // DEF stands for no room, and then nothing is sent.
    if (room_ != MSceneType::DEF)
        SendMessage(GameCustomEvent::Game_Entry, int(room_));
}
void GamePageView::OnDestroy() {
    BaseView::OnDestroy();
    // The form is missing if the view ends before OnCreate has found it.
    if (mview)
        mview->CloseForm();
}

void GamePageController::Init() {
    BaseController::Init();
    BindMsg(page_.open, {this, &GamePageController::Open});
    BindMsg(page_.close, {this, &GamePageController::Close});
}
void GamePageController::Open() {
    // A view that was only hidden is still found here and shown again; otherwise a new one is
    // pushed.
    if (auto view = GetView(page_.view))
        view->Show();
    else
        brask::uikit::UIManager::Inst()->PushView(page_.view);
}
void GamePageController::Close() {
    auto view = GetView(page_.view);
    // Hides keeps the view and its form for the next Open, while Ends destroys both.
    if (view && page_.closing == Hides)
        view->Hide();
    else if (view)
        DestroyView(page_.view);
}
