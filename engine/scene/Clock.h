// Clock: the times of the running frame, in seconds. Tests turn it through RunFrame(seconds).
#pragma once

#include <functional>

namespace engine {

class Clock {
public:
    // This frame's length in game time: at most 1/3 s, times the scale. In a fixed step, its length.
    static float FrameTime();
    static float RealFrameTime(); // as it was
    static double Now();          // game time since the start
    static double SinceStart();   // real time since the start, as of this frame
    static long FrameCount();

    static constexpr float FixedStep = 0.02f; // game time between two fixed steps

    static float Scale();
    static void SetScale(float scale); // 0 holds the game
    static int TargetRate();           // frames a second; 0 or less: no limit
    static void SetTargetRate(int rate);

private:
    friend void RunFrame(double seconds, const std::function<bool()>& draws);
    struct State;
    static State& Get();
};

} // namespace engine
