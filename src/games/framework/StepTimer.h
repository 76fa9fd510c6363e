// StepTimer: the one step that a part of a game waits for, or the countdown that it shows. The next one takes its place, and
// it goes on while the client sleeps, as the others in the game do:
//
//   step_.Start(3, {this, &LRSEventCtr::DayNightCom});
//   step_.CountDown(15, {this, &SKResultplane::ShowTime}, {this, &SKResultplane::NextClick});
//
// What began without this client doesn't last its whole time any more: Begun says how much is left.
#pragma once

#include "core/timers/TimeManager.h"

class StepTimer {
public:
    StepTimer() = default;
    StepTimer(const StepTimer&) = delete;
    StepTimer& operator=(const StepTimer&) = delete;
    ~StepTimer() { Close(); }

    void Start(float seconds, const Callback<>& done);
    // The seconds left: at once, and each second.
    void CountDown(int seconds, const Callback<int>& show, const Callback<>& done = {});
    void Repeat(float interval, const Callback<>& step); // until Close(); 0: in each frame
    void Close();                                        // calls nobody
    bool IsRunning() const { return bool(timer_); }

private:
    void Run(const Callback<>& done);

    Shared<brask::InGameTimer> timer_;
};

// Steps of which each must happen, whatever begins meanwhile: several people fall in one night.
class StepTimers {
public:
    StepTimers() = default;
    StepTimers(const StepTimers&) = delete;
    StepTimers& operator=(const StepTimers&) = delete;
    ~StepTimers() { Close(); }

    void After(float seconds, const Callback<>& step);
    void Close(); // none of them happens any more

private:
    std::vector<Shared<brask::InGameTimer>> timers_;
};
