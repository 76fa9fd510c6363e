// Patience: how long a walk waits for something. On a busy machine the client has few frames a second, and whatever it waits
// for comes later, too: then it waits until there were as many frames as there should have been.
#pragma once

#include "engine/scene/Clock.h"

#include <chrono>

class Patience {
public:
    explicit Patience(double seconds)
        : start_(Time::now()), seconds_(seconds), frames_(engine::Clock::FrameCount()) {}

    bool IsOver() const {
        constexpr double rate = 30;
        constexpr double longest = 10; // times as long; the client may count its frames anew
        const double passed = std::chrono::duration<double>(Time::now() - start_).count();
        const bool hadFrames = double(engine::Clock::FrameCount() - frames_) > seconds_ * rate;
        return passed > seconds_ && (hadFrames || passed > seconds_ * longest);
    }

private:
    using Time = std::chrono::steady_clock;
    const Time::time_point start_;
    const double seconds_;
    const long frames_;
};
