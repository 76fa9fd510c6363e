/*
 * Moves one node towards another plus an offset kept from SetFollow, a share of the way in each
 * Loop.
 */
#include "player/GameObjFollow.h"

#include <algorithm>

void GameObjFollow::Init(const Ref<Node>& obj, const Ref<Node>& newTarget) {
    mobj = obj;
    target = newTarget;
    follow = false;
}

void GameObjFollow::SetFollow() {
    follow = mobj && target;
    if (follow)
        followoffest = mobj->Position() - target->Position();
}

void GameObjFollow::Loop() {
    if (!follow || !mobj || !target || !target->IsSwitchedOn())
        return;
    Vector3 way = target->Position() + followoffest - mobj->Position();
    // At 10, a frame of 0.05 s goes half the way. The limit of 1 keeps long frames from
    // overshooting.
    mobj->SetPosition(mobj->Position() + way * std::min(1.f, Clock::FrameTime() * lerpsize));
}
