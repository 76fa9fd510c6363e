#include "games/web/MiniGameController.h"

#include "games/web/MiniGameForm.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(MiniGameView, brask::uikit::BaseView)
DESCRIBE(MiniGameController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void MiniGameView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    mViewCfgData.mPrefabPath = "PersonCenter/MiniGameView";
    mViewCfgData.mRootNodeLayer = UILayer::System;
}
void MiniGameView::OnCreate() {
    BaseView::OnCreate();
    mview = mFrameObj->Get<MiniGameForm>();
}
void MiniGameView::OnActive() {
    BaseView::OnActive();
    mview->ShowForm();
}
void MiniGameView::OnDestroy() {
    if (mview)
        mview->CloseForm();
    BaseView::OnDestroy();
}

void MiniGameController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_MINIGAME_VIEW, {this, &MiniGameController::OnOPEN_MINIGAME_VIEW});
    BindMsg(GameCustomEvent::CLOSE_MINIGAME_VIEW,
            {this, &MiniGameController::OnCLOSE_MINIGAME_VIEW});
}
void MiniGameController::OnOPEN_MINIGAME_VIEW() {
    if (mview)
        mview->Show();
    else
        mview = UIManager::Inst()->PushView(EnumUIView::MiniGameView);
}
void MiniGameController::OnCLOSE_MINIGAME_VIEW() {
    UIManager::Inst()->CloseView(std::exchange(mview, nullptr));
}
