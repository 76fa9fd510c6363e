// Who has the user's avatar: a seat, a horse, a ladder, another person. One at a time.
#include "components/framework/UseInteractionState.h"
#include "core/events/MessageTypes.h"
#include "engine/scene/Tween.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "ui/stack/RoomButtons.h"

using enum UseInteractionState;

// Hides bag and gestures on ladders and slides, where people would stand in the air. For all other uses CLoadComponent
// does it.
static PerWorld<RoomButtons> away;

static void Tell(UseInteractionState as) {
    if (as != None)
        // First, as a firework that goes tells that the user is free.
        Watcher::Dispatch(MessageTypes::FireworkOnQuit);
    Watcher::Dispatch(MessageTypes::ComponentInteractionState, as != None, as);
}

void PlayerController::Take(const Callback<>& end, UseInteractionState as, Stick stick) {
    if (end == end_ || !_role)
        return;
    EndUse();
    engine::KillTweens(_role); // ends a step aside after a hug
    StopMoveToTarGet();        // ends the walk through a door
    if (stick == Stick::Free)
        LetGo(); // a thumb that rests on the stick would end this at once
    _role->EndJump();
    PutGunAway();
    IsContorl.isTaken_ = stick == Stick::Taken;
    end_ = end;
    as_ = as;
    away->HoldIf(as == None && stick == Stick::Taken, RoomButtons::Bag | RoomButtons::Moves);
    if (as != None)
        Tell(as);
}

void PlayerController::GiveBack(const Callback<>& end) {
    if (!end || end != end_)
        return;
    end_ = {};
    IsContorl.isTaken_ = false;
    isResting_ = false; // a thumb that still holds the stick leads on
    away->Free();
    if (std::exchange(as_, None) != None)
        Tell(idle_);
}

void PlayerController::EndUse() {
    if (auto avatar = OwnPlayerSet())
        avatar->EndAction(); // also ends what moving would end
    const auto end = end_;
    end();
    GiveBack(end); // in case that one was destroyed, and can't do it
}

void PlayerController::SetIdle(UseInteractionState as) {
    if (as == idle_)
        return;
    if (as != None)
        EndUse();
    idle_ = as;
    if (as_ == None)
        Tell(as);
}
