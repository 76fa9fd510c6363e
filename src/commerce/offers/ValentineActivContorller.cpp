/*
 * Decides whether a picture that leads to the shop may come up, shows it and takes it away again.
 * ON_VALENTINE_OPEN leads to OpenView one frame later, where several checks can each drop the
 * request. The page's buttons only send messages; its closing message, a loaded scene and the
 * closing of the hub all end in OnCloseView, which works on the `view` kept here.
 */
#include "commerce/offers/ValentineActivContorller.h"

#include "commerce/offers/CommentControl.h"
#include "commerce/offers/FirstChargeController.h"
#include "commerce/offers/SignInController.h"
#include "commerce/offers/Unasked.h"
#include "engine/controls/Button.h"
#include "engine/scene/Tween.h"
#include "scene/RefreshSceneController.h"
#include "ui/stack/UIManager.h"
#include "util/GameTool.h"

DESCRIBE(ValentineActivContorller, brask::uikit::BaseController)
DESCRIBE(ValentineActiView, brask::uikit::BaseView)

using brask::uikit::UIManager;

void ValentineActivContorller::Init() {
    BaseController::Init();
    instance_ = this;
    auto open = [this] { // in the next frame, to lie over the page that opens now
        engine::CallLater(this, 0, {this, &ValentineActivContorller::OpenView});
    };
    BindMsg(GameCustomEvent::ON_VALENTINE_OPEN, {this, open});
    BindMsg(GameCustomEvent::ON_VALENTINE_CLOSE, {this, &ValentineActivContorller::OnCloseView});
    Unasked::GoWithHub({this, &ValentineActivContorller::OnCloseView});
    Watcher::On(RefreshSceneController::Refreshscene_sceneloadok,
                {this, &ValentineActivContorller::OnCloseView});
}

void ValentineActivContorller::OpenView() {
    // One page at a time, and by chance: a 2 goes on, a 3 ends it here.
    if (view || GameTool::Random(0, 10) > 2 || !Unasked::MayShow(EnumUIView::ValentineActiView))
        return;
    if (SignInController::IsDue())
        return;
    // Stands back once for the first-charge offer. The flag is touched only while that offer is
    // open: the first call sets it and leaves, later ones go on.
    if (*FirstChargeController::isopen && !std::exchange(isShouChong, true))
        return;
    if (auto rating = CommentControl::Instance(); rating && rating->commentView)
        return;
    // Starts this page's rest of 180 seconds, during which MayShow refuses it.
    Unasked::Came(EnumUIView::ValentineActiView);
    view = UIManager::Inst()->PushView(EnumUIView::ValentineActiView).As<ValentineActiView>();
}

// Also runs when no page is open, since scene changes lead here too.
void ValentineActivContorller::OnCloseView() { UIManager::Close(view); }

// -- The page --------------------------------------------------------------------------------------------------------

void ValentineActiView::OnCreate() {
    BaseView::OnCreate();
    auto onTap = [this](const char* name, void (ValentineActiView::*answer)()) {
        Frame()->Find(name)->Get<engine::Button>()->clicked.Add({this, answer});
    };
    onTap("Behind", &ValentineActiView::Leave);
    onTap("bg/bg/close", &ValentineActiView::Leave);
    onTap("bg/bg/close_2", &ValentineActiView::Look);
}

void ValentineActiView::Leave() { SendMessage(GameCustomEvent::ON_VALENTINE_CLOSE); }
void ValentineActiView::Look() {
    SendMessage(GameCustomEvent::OPEN_SHOP_VIEW);
    Leave(); // last: it ends this page
}
