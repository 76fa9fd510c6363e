/*
 * Opens the invitation page on a message and closes it on a click or a scene change. It also holds
 * the list of people already asked, which the page's rows read and extend.
 */
#include "hub/invite/InviteFriendControl.h"

#include "engine/controls/Button.h"
#include "scene/RefreshSceneController.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(InviteFriendView, brask::uikit::BaseView)
DESCRIBE(InviteFriendControl, brask::uikit::BaseController)

using brask::uikit::UIManager;

void InviteFriendView::OnCreate() {
    BaseView::OnCreate();
    for (const char* way : {"closeBtn", "Behind"})
        mFrameObj->FindDeep(way)->Get<engine::Button>()->clicked.Add(
            {InviteFriendControl::GetInstance(), &InviteFriendControl::CloseView});
}

void InviteFriendControl::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_INVITEFRIEND_VIEW, {this, &InviteFriendControl::OnOpenView});
    Watcher::On(RefreshSceneController::Refreshscene_scenechange,
                {this, &InviteFriendControl::CloseView});
}

void InviteFriendControl::OnOpenView() {
    // The list starts over only when there is no view. An open message that comes while the page
    // is up keeps who was asked.
    if (!inviteFriendView)
        invited.clear();
    UIManager::Open(inviteFriendView, EnumUIView::InviteFriendView);
}
void InviteFriendControl::CloseView() { UIManager::Close(inviteFriendView); }
