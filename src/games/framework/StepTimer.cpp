/*
 * Wraps timers of the TimeManager so that a part of a game can drop what it waits for. StepTimer
 * holds a single timer, and each start closes the one before; StepTimers holds a list from which a
 * timer is removed when it completes. The completion callbacks capture this, which is why the
 * destructors close what still runs.
 */
#include "games/framework/StepTimer.h"

#include <cmath>

void StepTimer::Start(float seconds, const Callback<>& done) {
    Close();
    timer_ = brask::TimeManager::Instance()->CreateTimer(seconds, true);
    Run(done);
}

void StepTimer::Run(const Callback<>& done) {
    timer_
        ->RegisterCompleteCallback([this, done](const auto&) {
            Close(); // what comes next may start another
            done();
        })
        ->Start();
}

void StepTimer::CountDown(int seconds, const Callback<int>& show, const Callback<>& done) {
    constexpr float Jitter = 0.01f; // of the clock
    Close();
    show(seconds);
    timer_ = brask::TimeManager::Instance()->CreateTimer(float(seconds), true);
    // With 2.004 seconds left, 1.994 rounds up to 2, where the bare value would show 3. The lower
    // bound keeps a late tick from showing less than 0.
    timer_->SetUpdateCallbackInterval(1)->RegisterUpdateCallback(
        [show](float left) { show(std::max(int(std::ceil(left - Jitter)), 0)); });
    Run(done);
}

void StepTimer::Repeat(float interval, const Callback<>& step) {
    Close();
    // The length of 1 doesn't end it, since the timer loops; the interval sets the pace of the
    // steps.
    timer_ = brask::TimeManager::Instance()->CreateTimer(1, true);
    timer_->SetWrapMode(TIMER_WRAP_MODE::Loop)
        ->SetUpdateCallbackInterval(interval)
        ->RegisterUpdateCallback([step](float) { step(); })
        ->Start();
}

void StepTimer::Close() {
    if (auto timer = std::exchange(timer_, nullptr)) {
        timer->Stop();
        timer->Clear();
    }
}

void StepTimers::After(float seconds, const Callback<>& step) {
    auto timer = brask::TimeManager::Instance()->CreateTimer(seconds, true);
    timers_.push_back(timer);
    timer
        ->RegisterCompleteCallback([this, step](const auto& ended) {
            // Taken off the list before the step, so that a Close from within it doesn't touch the
            // timer that has just ended.
            std::erase(timers_, ended);
            step(); // which may close them all
        })
        ->Start();
}

void StepTimers::Close() {
    for (const auto& timer : std::exchange(timers_, {})) {
        timer->Stop();
        timer->Clear();
    }
}
