/*
 * Doubles the pause with each call to Later() until the longest is reached, and End() starts over.
 */
#include "core/timers/Retry.h"

int Retry::Later(const Callback<>& ask) {
    constexpr int most = 16; // times that it doubles
    // With a shortest of 2 the pauses are 2, 4, 8, 16, 32 and then 60 by default.
    const float pause = shortest_ * float(1 << std::min(times_++, most));
    pause_.Kill();
    pause_ = engine::CallLater(owner_, std::min(pause, longest_), ask).SetRealTime();
    return times_;
}

void Retry::End() {
    pause_.Kill();
    times_ = 0;
}
