#include "tour/FrameTimes.h"

#include "engine/gfx/Graphics.h"
#include "engine/scene/Frame.h"

#include <ctime>
#include <numeric>

DESCRIBE(FrameTimes, Object)

double FrameTimes::Now() {
    timespec time;
    ::clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1000 + double(time.tv_nsec) / 1e6;
}

static int Drawn() { return engine::Graphics::FrameCounts().calls; }

FrameTimes::FrameTimes() : last_(Now()), begun_(last_) {
    for (std::size_t stage = 0; stage < Names.size(); ++stage)
        engine::OnStage(engine::Stage(stage),
                        {this, [=, this] { EndStage(engine::Stage(stage)); }});
}

void FrameTimes::EndStage(engine::Stage stage) {
    const double now = Now();
    sums_[std::size_t(stage)] += now - last_;
    last_ = now;
    if (stage == engine::Stage::Input)
        drawn_ = Drawn(); // not all frames count them anew
    if (stage != engine::Stage::End)
        return;
    const double all = now - std::exchange(begun_, now);
    longest_ = std::max(longest_, all);
    jerks_ += all > 50;
    ++frames_;
    calls_ += Drawn() - drawn_;
}

std::string FrameTimes::Take() {
    last_ = begun_ = Now(); // pictures that were saved meanwhile belong to no frame
    jerks_ = 0;
    const int frames = std::max(std::exchange(frames_, 0), 1);
    std::string text =
        Format("{0} ms a frame, at most {1}:",
               ToText(float(std::accumulate(sums_.begin(), sums_.end(), 0.) / frames)),
               ToText(std::round(std::exchange(longest_, 0))));
    for (std::size_t stage = 0; stage < Names.size(); ++stage)
        text += Format(" {0} {1}", Names[stage],
                       ToText(std::round(std::exchange(sums_[stage], 0) / frames * 1000)));
    return text + Format(" us; {0} calls", std::exchange(calls_, 0) / frames);
}
