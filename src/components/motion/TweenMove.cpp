/*
 * Flies msprite along a curve whose four points lie evenly on the straight line to the target.
 * StartTween sets the way and the pace, and each TweenLoop adds the frame's share until 0.99 of
 * the way is reached.
 */
#include "components/motion/TweenMove.h"

#include <algorithm>

void TweenMove::StartTween(Vector3 targetpos, float speed, float power,
                           const Callback<>& complete) {
    Vector3 from = msprite->Position(), third = (targetpos - from) / 3;
    curve = BezierCurve({from, from + third, from + third * 2, targetpos}, 100, 0.15f);
    curvepre = 0.01f;
    tweentime = 0;
    tweenspeed = speed;
    tweenpower = power;
    completecb = complete;
}

void TweenMove::TweenLoop() {
    if (!msprite)
        return Stop();
    float time = Clock::FrameTime();
    tweentime += time;
    // The pace grows with time: with speed 0.5 and power 1 it is 1.5 ways a second after one
    // second.
    curvepre += time * (tweenspeed + tweentime * tweenpower);
    Vector3 next = curve.Interp(std::min(curvepre, 1.f)), way = next - msprite->Position();
    msprite->SetPosition(next);
    way.y = 0; // it stays upright
    if (lookatnext && way.Length() > 1e-4f)
        msprite->SetRotation(Quaternion::Slerp(msprite->Rotation(), Quaternion::LookAlong(way),
                                               std::min(1.f, time * 15)));
    if (curvepre >= 0.99f)
        Stop();
}

// Emptied before the call, so a callback that starts a new flight doesn't lose the new one's
// callback.
void TweenMove::Stop() { std::exchange(completecb, {})(); }
