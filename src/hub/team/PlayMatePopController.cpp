/*
 * Turns two kinds of event into cards on one view. A ready question goes straight to OnOpenView,
 * while an invitation comes as text, is parsed and checked against the blocked users, gets its
 * confirm action and then takes the same way. The view must be opened before it is given a
 * question.
 */
#include "hub/team/PlayMatePopController.h"

#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "hub/team/PlayMateManager.h"
#include "hub/team/PlayMatePopInvite.h"
#include "hub/team/PlayMateType.h"
#include "hub/team/UIPlayMatePop.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/InFront.h"
#include "ui/stack/UIManager.h"

DESCRIBE(PlayMatePopView, brask::uikit::BaseView)
DESCRIBE(PlayMatePopController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void PlayMatePopView::ShowViewProp(const Any& question) {
    LieInFront(mFrameObj, Front::Asked);
    mFrameObj->Get<UIPlayMatePop>()->ShowPop(question);
}

void PlayMatePopController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_PlayMatePop_VIEW, {this, &PlayMatePopController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_PlayMatePop_VIEW, {this, &PlayMatePopController::OnCloseView});
    Watcher::On(PlayMateType::PM_Pop_Invite, {this, &PlayMatePopController::PM_Pop_InviteFun});
    Watcher::On(MessageTypes::NewSend_SceneJump, {this, &PlayMatePopController::OnCloseView});
}

void PlayMatePopController::OnOpenView(const Any& question) {
    UIManager::Open(mView, EnumUIView::PlayMatePopView);
    if (mView)
        mView->ShowViewProp(question);
}
void PlayMatePopController::OnCloseView() { UIManager::Close(mView); }

void PlayMatePopController::PM_Pop_InviteFun(const std::string& json) {
    auto invite = PlayMatePopInvite::Read(json);
    if (!invite)
        return Log::Warning("an invitation into a team can't be read");
    // Dropped without a word. This relies on the userId that TextIn wrote over whatever the text
    // held.
    if (MainAccountData::blockUser->Contains(invite->userId))
        return;
    // The action holds a copy, taken before confirmAction is set. Holding the shared invite itself
    // would make it own itself through its action, and it would never be freed.
    invite->confirmAction = [team = *invite] { PlayMateManager::GetInstance()->Accept(team); };
    OnOpenView(invite);
}
