/*
 * Shows a menu for one member of the team and takes it away again. The opening message brings the
 * member's data, which goes through the view to the UIPlayMateIcon on its frame; the closing
 * message, a jump to a room and PM_CLOSE end it.
 */
#include "hub/team/PlayMateIconController.h"

#include "core/events/MessageTypes.h"
#include "hub/team/PlayMateType.h"
#include "hub/team/UIPlayMateIcon.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(PlayMateIconData, Record)
DESCRIBE(PlayMateIconView, brask::uikit::BaseView)
DESCRIBE(PlayMateIconController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void PlayMateIconView::ShowViewProp(const Shared<PlayMateIconData>& member) {
    mFrameObj->Get<UIPlayMateIcon>()->ShowPop(member);
}

void PlayMateIconController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_PlayMateIcon_VIEW, {this, &PlayMateIconController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_PlayMateIcon_VIEW, {this, &PlayMateIconController::OnCloseView});
    // The menu closes whichever bool the event carries, also when the team's page is shown again.
    Watcher::On(PlayMateType::PM_CLOSE, {this, &PlayMateIconController::PM_CLOSEFun});
    Watcher::On(MessageTypes::NewSend_SceneJump, {this, &PlayMateIconController::OnCloseView});
}

void PlayMateIconController::OnOpenView(const Any& member) {
    // An open menu is used again and just gets the other member.
    if (!mView)
        mView = UIManager::Inst()->PushView(EnumUIView::PlayMateIconView).As<PlayMateIconView>();
    if (mView)
        mView->ShowViewProp(member.As<Shared<PlayMateIconData>>());
}
void PlayMateIconController::OnCloseView() { UIManager::Close(mView); }
