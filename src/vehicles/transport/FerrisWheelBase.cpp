/*
 * Sets the wheel's animation by the server's day, so that clients agree without telling each
 * other. Each frame compares the state's time with the wanted one and jumps only when they have
 * drifted apart.
 */
#include "vehicles/transport/FerrisWheelBase.h"

#include "engine/animation/Animator.h"
#include "net/ServerDay.h"

#include <cmath>

namespace FerrisWheel {

DESCRIBE(FerrisWheelBase, Behaviour)

void FerrisWheelBase::InitFerrisWheel() {
    mAnior = ThisNode().GetBelow<engine::Animator>();
    PerFrame();
}

void FerrisWheelBase::PerFrame() {
    constexpr float most = 0.05f; // seconds that it may be off; nobody sees them
    auto now = mAnior ? mAnior->Now() : engine::Animator::Moment();
    // Without an animator or a running state there is no length to divide by.
    if (now.length <= 0)
        return;
    float wanted = float(std::fmod(ServerDay::Now(), double(now.length)) / now.length);
    // The remainder measures the shorter way round: 0.99 and 0.01 are 0.02 apart, not 0.98.
    if (std::abs(std::remainder(now.time - wanted, 1.f)) * now.length > most)
        mAnior->Play(std::string(now.state), 0, wanted);
}

} // namespace FerrisWheel
