// FrameTimes: what frames take of the main thread, whatever else the machine does.
//
//   auto times = Create<FrameTimes>();
//   ...
//   Tell("longest frame", times->Longest(), "ms", "50");
//   Destroy(times);
#pragma once

class FrameTimes final : public Object {
    DESCRIBED(FrameTimes)

    FrameTimes();
    void BeginAnew();
    double Longest() const { return longest_; } // in ms
    int Jerks() const { return jerks_; }        // frames over 50 ms
    static double Now();                        // this thread's work so far, in ms

private:
    void EndFrame();

    double begun_, longest_ = 0;
    int jerks_ = 0;
};
