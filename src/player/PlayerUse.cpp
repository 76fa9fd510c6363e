// Who has the user's avatar: a seat, a horse, a ladder, another person. One at a time.
#include "components/framework/UseInteractionState.h"
#include "core/events/MessageTypes.h"
#include "engine/scene/Tween.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "ui/stack/RoomButtons.h"

using enum UseInteractionState;

// On a ladder or a slide nobody can wave or look into the bag: they would stand in the air. CLoadComponent sees to
// those who are busy.
static PerWorld<RoomButtons> away;

static void Tell(UseInteractionState as) {
    if (as != None)
        Watcher::Dispatch(MessageTypes::FireworkOnQuit); // or it would say "free" as it goes
    Watcher::Dispatch(MessageTypes::ComponentInteractionState, as != None, as);
}

void PlayerController::Take(const Callback<>& end, UseInteractionState as, Stick stick) {
    if (end == end_ || !_role)
        return;
    EndUse();
    engine::KillTweens(_role); // it may still step aside after a hug
    StopMoveToTarGet();        // or come through a door
    if (stick == Stick::Free)
        LetGo(); // a thumb that rests on the stick doesn't mean to end this
    _role->EndJump();
    IsContorl.taken(); // a gun goes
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
    isResting_ = false; // a thumb that is still on the stick leads on
    away->Free();
    if (std::exchange(as_, None) != None)
        Tell(idle_);
}

void PlayerController::EndUse() {
    if (auto avatar = OwnPlayerSet())
        avatar->EndAction(); // what moving would end, too
    const auto end = end_;
    end();
    GiveBack(end); // who is gone can't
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
