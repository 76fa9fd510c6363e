/*
 * Moves its node towards the target as a damped spring would, from a speed kept between frames.
 * Reset puts it on the target and clears that speed.
 */
#include "engine/animation/Follower.h"

#include "engine/base/Type.h"
#include "engine/scene/Clock.h"

#include <algorithm>
#include <numbers>

namespace engine {

DESCRIBE(Follower, Behaviour, FIELDS(target, pace, damping))

void Follower::Reset() {
    speed_ = {};
    if (target)
        ThisNode().SetPosition(target->Position());
    moved(ThisNode().LocalPosition());
}

// In small steps, or a long frame would throw it away.
void Follower::LateFrame() {
    if (!target)
        return;
    Vector3 place = ThisNode().Position(), from = place, to = target->Position();
    float time = std::min(Clock::FrameTime(), 0.25f);
    // A frame of 0.02 s makes int(2.4) + 1 = 3 steps; the cap of 0.25 s keeps them to 31.
    int steps = int(time * 120) + 1;
    float step = time / float(steps),
          omega = 2 * std::numbers::pi_v<float> * std::clamp(pace, 0.1f, 10.f);
    for (int i = 0; i < steps; ++i) {
        // Speed first, then the place from the new speed: the other way round, the swing would
        // grow by itself.
        speed_ +=
            ((to - place) * omega * omega - speed_ * (2 * std::clamp(damping, 0.f, 1.f) * omega)) *
            step;
        place += speed_ * step;
    }
    if ((place - from).Length() < 1e-5f && (to - place).Length() < 1e-4f)
        return;
    ThisNode().SetPosition(place);
    moved(ThisNode().LocalPosition());
}

} // namespace engine
