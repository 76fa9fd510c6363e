// FrameTimes: what frames take of the main thread, whatever else the machine does: on average, stage by stage, and the
// longest one.
//
//   auto times = Create<FrameTimes>();
//   two.Live(6);
//   two.Say("50 people: " + times->Take());
//   Destroy(times);
#pragma once

#include <array>

namespace engine {
enum class Stage;
}

class FrameTimes final : public Object {
    DESCRIBED(FrameTimes)

    FrameTimes();
    std::string Take(); // and begins anew
    double Longest() const { return longest_; }
    int Jerks() const { return jerks_; } // frames over 50 ms
    static double Now();                 // this thread's work so far, in ms

private:
    static constexpr std::array Names{"input", "steps",  "frame", "animation", "kinematics",
                                      "late",  "layout", "draw",  "end"};
    void EndStage(engine::Stage stage);

    double last_, begun_; // in ms
    std::array<double, Names.size()> sums_{};
    double longest_ = 0;
    int jerks_ = 0, frames_ = 0, calls_ = 0, drawn_ = 0;
};
