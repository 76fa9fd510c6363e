/*
 * Ties a chair to the user who has it: SetUser seats the avatar, and for the own user also listens
 * to the stick and holds back the move buttons. Moving the stick in the prepare state opens a
 * question, and a yes broadcasts the wish to leave; the chair itself stays taken until SetUser is
 * called again. Separately, the trigger tells the room when the user's avatar comes near or goes.
 */
#include "games/whoisspy/WISSeat.h"

#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/physics/Collider.h"
#include "games/whoisspy/WISGame.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "ui/dialogs/UIOptionController.h"
#include "ui/mvc/Emvc.h"

namespace WhoIsSpy {

DESCRIBE(WISSeat, GameChair)

static auto Bus() { return brask::uikit::Emvc::Inst()->EventBus(); }

void WISSeat::SetUser(const Shared<WISUserData>& user) {
    const bool isOwn = user && user->UserId == OwnId();
    mUser = user;
    // Taken off each time before it may be put on, as SetUser runs again after every change of the
    // table and would otherwise add a second listener.
    Watcher::Off(MessageTypes::movehandle, {this, &WISSeat::CheckLeave});
    if (isOwn)
        Watcher::On(MessageTypes::movehandle, {this, &WISSeat::CheckLeave});
    if (isOwn)
        SitDown(OwnPlayer());
    else
        SitDown(user ? AiController::GetInstance()->GetAi(user->UserId) : nullptr);
    away_.HoldIf(isOwn, RoomButtons::Moves); // gestures are for who stands
    // An open question is withdrawn once the user has lost this seat or the game has left the
    // prepare state.
    if (isAsking_ && !(isOwn && MayLeave())) {
        isAsking_ = false;
        UIOptionController::TakeBack({this, &WISSeat::LeaveOptionCallback});
    }
}

void WISSeat::Destroyed() {
    Clear();
    GameChair::Destroyed();
}

void WISSeat::Feel(const Ref<engine::Collider>& other, bool comes) {
    // Other avatars pass through the trigger unnoticed.
    if (!other || !OwnPlayer() || other->Get<Player>() != OwnPlayer())
        return;
    isNear_ = comes;
    felt_();
}

// -- Getting up ------------------------------------------------------------------------------------------------------

bool WISSeat::MayLeave() {
    auto game = WISGame::Running();
    return game && game->GameInfo()->Status == GameState::GameStatusPrepare;
}

void WISSeat::CheckLeave(float x, float y) {
    // A stick at rest reports 0, 0 and asks nothing; isAsking_ keeps further movement from opening
    // a second question.
    if ((x == 0 && y == 0) || isAsking_ || !MayLeave())
        return;
    isAsking_ = true;
    Watcher::Dispatch(MessageTypes::movehandleholdup);
    auto question = Create<CommonOptionViewData>();
    question->desc = "是否离开座位?";
    question->action = {this, &WISSeat::LeaveOptionCallback};
    Bus()->Broadcast(GameCustomEvent::OPEN_OPTION_VIEW, question);
}

void WISSeat::LeaveOptionCallback(bool leave) {
    isAsking_ = false;
    // Checked again, since the state may have changed while the question was open.
    if (!leave || !mUser || !MayLeave())
        return;
    auto wish = Create<WISGameCancelReadyData>();
    wish->Sit = SeatId;
    wish->UserInfo = mUser;
    Bus()->Broadcast(GameCustomEvent::Game_CancelReady, wish);
}

} // namespace WhoIsSpy
