/*
 * Plays one clip for a set time and then fades back to the blend tree; a subclass supplies only
 * What().
 */
#include "inventory/pets/PetShows.h"

#include "engine/animation/Animator.h"

DESCRIBE(PetShow, PetTask, FIELDS(InMasterControl, CanMove, MoveTime))
DESCRIBE(PetLick, PetShow)
DESCRIBE(PetSleep, PetShow)
DESCRIBE(PetRole, PetShow)
DESCRIBE(PetCatchFly, PetShow)

void PetShow::OnStart() {
    t = What().seconds;
    if (ani)
        ani->CrossFade(What().state, 0.2f);
}

engine::Task::Status PetShow::OnUpdate() {
    t -= engine::Clock::FrameTime();
    // Once the user takes control, Sleep ends in the next update, while Lick runs out its 7.77
    // seconds.
    bool isOver = t <= 0 || (*InMasterControl && !What().canWait);
    return isOver ? Status::Success : Status::Running;
}

// Ends only its own clip: whoever has the pet may have begun another.
void PetShow::OnEnd() {
    CanMove = true;
    MoveTime = 0.f;
    if (ani && ani->Now().state == What().state)
        ani->CrossFade("Blend Tree", 0.2f);
}
