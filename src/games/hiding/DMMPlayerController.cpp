/*
 * Turns stick, jump and attack events into state changes of the user's player. The last stick
 * position is kept, so that going can resume after a strike without a new event. Input that
 * arrives while the player has no state manager changes no state.
 */
#include "games/hiding/DMMPlayerController.h"

#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "games/hiding/DMMPlayer.h"
#include "player/Player.h"
#include "player/hud/MoveHandle.h"

namespace DMMGame {

DESCRIBE(DMMPlayerController, ManagerBase)

using Mox_HL::EventType, Mox_HL::HEventMain, Mox_HL::State;

void DMMPlayerController::Listen(bool on) {
    Hearing change(this, on);
    change(MessageTypes::movehandle, &DMMPlayerController::PlayerMove);
    change(MessageTypes::jumphandle, &DMMPlayerController::Jump);
    change(EventType::DMMAttack, &DMMPlayerController::DMMAttack);
    if (!on)
        return;
    const Vector2 way = MoveHandle::Way(); // a thumb may wait there already
    PlayerMove(way.x, way.y);
}

bool DMMPlayerController::Strikes() const {
    // Callers check the player and its state manager first.
    const auto& now = mainplayer->statemanager->mstate();
    return now && now->getstate() == State::Attack;
}

// Who sets out ends a strike, but not who lets go, or was on the way already.
void DMMPlayerController::PlayerMove(float x, float y) {
    movevector = {x, y};
    if (!mainplayer || !mainplayer->statemanager)
        return;
    // Once the stick has been let go, the next push counts as setting out. Struck at (0, 1), a
    // shift to (0.1, 0.9) leaves the strike alone, and so does (0, 0); a push after that ends it.
    isHeld_ &= movevector != Vector2();
    if (!Strikes() || (movevector != Vector2() && !isHeld_))
        Go();
}
void DMMPlayerController::Go() {
    const bool goes = movevector != Vector2();
    mainplayer->statemanager->ChangeState(goes ? State::ControlMove : State::Idle);
    // Sent after the change, since the going state is what hears it.
    if (goes)
        HEventMain::Send(EventType::PlayerControlMove, movevector);
}

void DMMPlayerController::OnUpdate() {
    // A stick held still sends nothing new, so the end of the strike is noticed here and the
    // stored position sets the avatar going again.
    if (isHeld_ && mainplayer && mainplayer->statemanager && !Strikes()) {
        isHeld_ = false;
        Go();
    }
}

void DMMPlayerController::Jump() {
    if (mainplayer && mainplayer->mplayer)
        mainplayer->mplayer->Jump();
}

void DMMPlayerController::DMMAttack() {
    if (!mainplayer || !mainplayer->statemanager || Strikes())
        return;
    isHeld_ = movevector != Vector2();
    mainplayer->statemanager->ChangeState(State::Attack);
}

} // namespace DMMGame
