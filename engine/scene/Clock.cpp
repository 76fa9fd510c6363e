/*
 * Gives out the times of the current world's clock, all kept in one State per world; the frame
 * lengths are narrowed from double to float on the way out.
 */
#include "engine/scene/Clock.h"

#include "engine/scene/ClockState.h"

namespace engine {

Clock::State& Clock::Get() {
    static PerWorld<State> state;
    return *state;
}

float Clock::FrameTime() { return float(Get().frameTime); }
float Clock::RealFrameTime() { return float(Get().realFrameTime); }
double Clock::Now() { return Get().now; }
double Clock::SinceStart() { return Get().sinceStart; }
long Clock::FrameCount() { return Get().frameCount; }

float Clock::Scale() { return Get().scale; }
// Below 0, game time would run backwards.
void Clock::SetScale(float scale) { Get().scale = std::max(scale, 0.0f); }
int Clock::TargetRate() { return Get().targetRate; }
void Clock::SetTargetRate(int rate) { Get().targetRate = rate; }

} // namespace engine
