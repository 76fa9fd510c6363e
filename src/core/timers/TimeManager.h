// TimeManager: the timer service. It advances all timers once a frame and forgets those that ended. Real ones also go on
// while the client sleeps, as servers and other people do; the others rest with the game.
//
//   mTimer = TimeManager::Instance()->CreateTimer(10, true);
//   mTimer->SetWrapMode(TIMER_WRAP_MODE::Default)
//       ->RegisterCompleteCallback({this, &LoadView::OnTimeOut})
//       ->Start();
#pragma once

#include "core/Singleton.h"

ENUM(TIMER_STATE, Ready, RUNNING, PAUSED, Completed)
ENUM(TIMER_WRAP_MODE, Default, Loop)

namespace brask {

// A countdown. To cancel one, call Stop() and forget it.
class InGameTimer final : public Record {
    DESCRIBED(InGameTimer)
    using Handle = Shared<InGameTimer>;

    Listeners<float> OnUpdateListener; // gets the seconds left
    Listeners<Shared<InGameTimer>> OnCompleteListener;
    float MaxTime = 0;
    bool IsRealTime = false;
    float UpdateCallbackInterval = 0;

    InGameTimer() = default;
    explicit InGameTimer(float time) : MaxTime(time) {}

    Handle SetWrapMode(TIMER_WRAP_MODE wrapMode);
    Handle SetIsRealTime(bool isRealTime);
    Handle SetUpdateCallbackInterval(float interval);
    Handle RegisterUpdateCallback(const Callback<float>& callback);
    Handle RegisterCompleteCallback(const Callback<Shared<InGameTimer>>& callback);

    Handle Start(); // always from the full length
    void RefreshTime(float timeleft);
    void Stop(); // calls nobody
    void Pause();
    void Resume();
    void Clear(); // drops both listeners
    void Update(float deltaTime);
    TIMER_STATE CurrentState() const { return mState; }

private:
    TIMER_STATE mState = TIMER_STATE::Ready;
    TIMER_WRAP_MODE mWrapMode = TIMER_WRAP_MODE::Default;
    float mLeftTime = 0;
    float mLeftUpdateCallbackTime = 0;
    long mStartFrame = -1;
};

class TimeManager final : public MonoSingleton<TimeManager> {
    DESCRIBED(TimeManager)

    // Not started yet.
    Shared<InGameTimer> CreateTimer(float time, bool isRealTime);
    // One that stays, ended or not, until its owner asks for it.
    Shared<InGameTimer> CreateLimitTimeShipTimer(float time);
    void CheckAndRemoveCompletedLimitShipTimers();

    void ResetTime();
    void ClearTimer(); // forgets every timer; none of them calls back any more
    float CurrentTime() const { return mCurrentTime; }
    float CurrentRealTime() const { return mCurrentRealTime; }

    void InitOnStart() override;
    void PerFrame() override;

private:
    using Timers = std::vector<Shared<InGameTimer>>;
    static void Advance(Timers& timers, float seconds, bool forgetEnded);

    Timers mTimerList;
    Timers mRealTimerList;
    Timers mLimitTimeShipTimerList;
    float mCurrentTime = 0;
    float mCurrentRealTime = 0;
    double mLastRealTime = 0;
};

} // namespace brask
