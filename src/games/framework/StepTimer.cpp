#include "games/framework/StepTimer.h"

void StepTimer::Start(float seconds, const Callback<>& done, const Callback<>& everySecond) {
    Close();
    timer_ = brask::TimeManager::Instance()->CreateTimer(seconds, true);
    if (everySecond)
        timer_->SetUpdateCallbackInterval(1)->RegisterUpdateCallback(
            [everySecond](float) { everySecond(); });
    timer_
        ->RegisterCompleteCallback([this, done](const auto&) {
            Close(); // what comes next may start another
            done();
        })
        ->Start();
}

void StepTimer::CountDown(int seconds, const Callback<int>& show, const Callback<>& done) {
    show(seconds);
    Start(float(seconds), done, [show, left = seconds]() mutable { show(--left); });
}

void StepTimer::Repeat(float interval, const Callback<>& step) {
    Close();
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
