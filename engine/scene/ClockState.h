// The clock's hands, which only the frame moves.
#pragma once

#include "engine/base/PerWorld.h"
#include "engine/scene/Clock.h"
#include "engine/scene/FilmTime.h"

namespace engine {

struct Clock::State {
    double frameTime = 0, realFrameTime = 0;
    double now = 0, sinceStart = 0;
    long frameCount = 0;
    long fixedSteps = 0;
    float scale = 1;
    int targetRate = 60;

    void Begin(double seconds) {
        constexpr double longest = 1.0 / 3; // after a hold-up the game goes on where it was
        realFrameTime = seconds;
        sinceStart += seconds;
        double step = FilmTime::Step();
        frameTime = step > 0 ? step : std::min(seconds, longest) * double(scale);
        now += frameTime;
        ++frameCount;
    }
    // Counted, not summed up: 50 of them make exactly a second.
    bool IsStepDue() const { return double(fixedSteps + 1) * 0.02 <= now + 1e-6; }
};

} // namespace engine
