/*
 * Measures the processor time its thread spends between one End stage and the next, keeping the
 * longest.
 */
#include "tour/FrameTimes.h"

#include "engine/scene/Frame.h"

#include <ctime>

DESCRIBE(FrameTimes, Object)

double FrameTimes::Now() {
    timespec time;
    ::clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1000 + double(time.tv_nsec) / 1e6;
}

FrameTimes::FrameTimes() : begun_(Now()) {
    engine::OnStage(engine::Stage::End, {this, &FrameTimes::EndFrame});
}

void FrameTimes::EndFrame() {
    // One clock reading ends this frame and starts the next, so no work falls between them.
    const double now = Now(), all = now - std::exchange(begun_, now);
    longest_ = std::max(longest_, all);
    jerks_ += all > 50;
}

void FrameTimes::BeginAnew() {
    begun_ = Now(); // pictures that were saved meanwhile belong to no frame
    longest_ = jerks_ = 0;
}
