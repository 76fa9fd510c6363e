/*
 * Counts timers down once a frame and calls their listeners. PerFrame() works out the length of
 * the frame for game and real timers and passes it to Advance(), which updates each list. A timer
 * counts only while it is RUNNING, so it does nothing before Start(). Ended timers leave the first
 * two lists in the same pass, while those for ships wait for
 * CheckAndRemoveCompletedLimitShipTimers().
 */
#include "core/timers/TimeManager.h"

#include "engine/scene/Frame.h"

#include <cmath>

namespace brask {

DESCRIBE(InGameTimer, Record)
DESCRIBE(TimeManager, MonoSingleton<TimeManager>)

InGameTimer::Handle InGameTimer::SetWrapMode(TIMER_WRAP_MODE wrapMode) {
    mWrapMode = wrapMode;
    return Handle(this);
}
InGameTimer::Handle InGameTimer::SetIsRealTime(bool isRealTime) {
    IsRealTime = isRealTime;
    return Handle(this);
}
InGameTimer::Handle InGameTimer::SetUpdateCallbackInterval(float interval) {
    UpdateCallbackInterval = interval;
    return Handle(this);
}
InGameTimer::Handle InGameTimer::RegisterUpdateCallback(const Callback<float>& callback) {
    OnUpdateListener.Add(callback);
    return Handle(this);
}
InGameTimer::Handle InGameTimer::RegisterCompleteCallback(
    const Callback<Shared<InGameTimer>>& callback) {
    OnCompleteListener.Add(callback);
    return Handle(this);
}

// Takes over MaxTime and the interval as they are now, so a later change of the interval first
// shows after the next update call.
InGameTimer::Handle InGameTimer::Start() {
    mState = TIMER_STATE::RUNNING;
    mStartFrame = Clock::FrameCount();
    mLeftTime = MaxTime;
    mLeftUpdateCallbackTime = UpdateCallbackInterval;
    return Handle(this);
}

// Brings a completed timer back to life, which helps only while a list still holds it. One that is
// ready or paused just gets the new time, and Start() would overwrite that.
void InGameTimer::RefreshTime(float timeleft) {
    mLeftTime = timeleft;
    if (mState == TIMER_STATE::Completed)
        mState = TIMER_STATE::RUNNING;
}

// Completed makes Advance() drop the timer on its next pass. A looping timer can stop itself in
// its complete callback, since the loop branch leaves the state alone.
void InGameTimer::Stop() {
    mLeftTime = 0;
    mState = TIMER_STATE::Completed;
}

void InGameTimer::Pause() {
    if (mState == TIMER_STATE::RUNNING)
        mState = TIMER_STATE::PAUSED;
}

void InGameTimer::Resume() {
    if (mState == TIMER_STATE::PAUSED)
        mState = TIMER_STATE::RUNNING;
}

void InGameTimer::Clear() {
    OnUpdateListener.Clear();
    OnCompleteListener.Clear();
}

void InGameTimer::Update(float deltaTime) {
    if (mState != TIMER_STATE::RUNNING)
        return;
    if (mStartFrame == Clock::FrameCount()) // a sleep in its first frame came before it
        deltaTime = std::min(deltaTime, Clock::FrameTime());
    mLeftTime -= deltaTime;
    if (mLeftTime <= 0) {
        // A copy, because a callback may call Clear() on this timer while the listeners are being
        // called.
        auto listeners = OnCompleteListener;
        engine::Guarded("a timer's end", [&] { listeners(Handle(this)); });
        // What ran over the end is dropped: a loop of 10 seconds that ends at -0.3 starts again
        // from 10, not 9.7.
        if (mWrapMode == TIMER_WRAP_MODE::Loop)
            mLeftTime = MaxTime;
        else
            mState = TIMER_STATE::Completed;
    }
    mLeftUpdateCallbackTime -= deltaTime;
    // With an interval of 0 this holds in every frame. It comes after the end, so listeners may
    // get a time below 0, or the full time of a new loop.
    if (mLeftUpdateCallbackTime <= 0) {
        auto listeners = OnUpdateListener;
        engine::Guarded("a timer", [&] { listeners(mLeftTime); });
        // Adding keeps the rhythm: with an interval of 1, -0.2 becomes 0.8. There is at most one
        // call a frame, so a short lag is made up over the next frames.
        mLeftUpdateCallbackTime += UpdateCallbackInterval;
        constexpr float MostLate = 1; // seconds; calls missed by a longer sleep are dropped
        // After a long sleep only the place within the interval is kept: with 0.5, -5.3 leaves a
        // remainder of -0.3 and becomes 0.2.
        if (UpdateCallbackInterval > 0 && mLeftUpdateCallbackTime < -MostLate)
            mLeftUpdateCallbackTime =
                std::fmod(mLeftUpdateCallbackTime, UpdateCallbackInterval) + UpdateCallbackInterval;
    }
}

Shared<InGameTimer> TimeManager::CreateTimer(float time, bool isRealTime) {
    auto timer = Create<InGameTimer>(time);
    timer->IsRealTime = isRealTime;
    (isRealTime ? mRealTimerList : mTimerList).push_back(timer);
    return timer;
}

Shared<InGameTimer> TimeManager::CreateLimitTimeShipTimer(float time) {
    auto timer = Create<InGameTimer>(time);
    timer->IsRealTime = true;
    mLimitTimeShipTimerList.push_back(timer);
    return timer;
}

void TimeManager::CheckAndRemoveCompletedLimitShipTimers() {
    // From the end, so that erasing one doesn't shift those still to be looked at.
    for (std::size_t i = mLimitTimeShipTimerList.size(); i-- > 0;) {
        auto timer = mLimitTimeShipTimerList[i];
        if (timer->CurrentState() != TIMER_STATE::Completed)
            continue;
        timer->Clear();
        mLimitTimeShipTimerList.erase(mLimitTimeShipTimerList.begin() + i);
    }
}

void TimeManager::ResetTime() {
    mLastRealTime = Clock::SinceStart();
    mCurrentTime = 0;
    mCurrentRealTime = 0;
}

void TimeManager::ClearTimer() {
    mTimerList.clear();
    mRealTimerList.clear();
    mLimitTimeShipTimerList.clear();
}

// Otherwise the first frame would add all the time since the program's start to mCurrentRealTime.
void TimeManager::InitOnStart() { mLastRealTime = Clock::SinceStart(); }

void TimeManager::Advance(Timers& timers, float seconds, bool forgetEnded) {
    // From the end, since callbacks add timers there. They may also clear the whole list.
    for (std::size_t i = timers.size(); i-- > 0;) {
        if (i >= timers.size())
            continue;
        // A shared handle of its own keeps the timer alive if a callback clears the list.
        auto timer = timers[i];
        timer->Update(seconds);
        if (!forgetEnded || timer->CurrentState() != TIMER_STATE::Completed)
            continue;
        // A callback may have cleared or refilled the list, so this place must still hold the same
        // timer before it is erased.
        if (i >= timers.size() || timers[i] != timer)
            continue;
        timer->Clear();
        timers.erase(timers.begin() + i);
    }
}

void TimeManager::PerFrame() {
    double previous = std::exchange(mLastRealTime, Clock::SinceStart());
    // Real timers follow the game's speed too: at a scale of 2, a real frame of 0.1 seconds takes
    // 0.2 from them.
    float seconds = Clock::FrameTime(), realSeconds = Clock::RealFrameTime() * Clock::Scale();
    Advance(mTimerList, seconds, true);
    Advance(mRealTimerList, realSeconds, true);
    Advance(mLimitTimeShipTimerList, realSeconds, false);
    mCurrentTime += seconds;
    mCurrentRealTime += float(Clock::SinceStart() - previous);
}

} // namespace brask
