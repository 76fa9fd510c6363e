/*
 * Switches the mask on at once and the spinner only after FadeInTime, so short waits pass without
 * it. Show and Hide count in mIndexer, and the last Hide switches both off. PerFrame ends
 * everything at a deadline, whatever the count.
 */
#include "ui/stack/DisConUILoading.h"

#include "engine/ui/Label.h"

DESCRIBE(DisConUILoading, brask::MonoSingleton<DisConUILoading>,
         FIELDS(FadeInTime, MaxDuration, UIRoot, ColliderMask, mLoadingTxt))

void DisConUILoading::InitOnAwake() {
    Hide();
    ThisNode().Persist();
}

void DisConUILoading::Show() {
    // Each Show moves the deadline: with the default values it lies 10 + 0.5 = 10.5 seconds after
    // the latest call.
    mAutoFadeOutTime = Clock::SinceStart() + MaxDuration + FadeInTime;
    ++mIndexer;
    ColliderMask->SetActive(true);
    StopTimer();
    mTimer = brask::TimeManager::Instance()->CreateTimer(FadeInTime, true);
    mTimer
        ->RegisterCompleteCallback({this,
                                    [this](const Shared<brask::InGameTimer>&) {
                                        mTimer = nullptr; // the timer goes back to its service
                                        UIRoot->SetActive(true);
                                    }})
        ->Start();
}

void DisConUILoading::Hide() {
    if (--mIndexer > 0)
        return;
    // A Hide without a Show, as in InitOnAwake, leaves -1 here; without the reset the next Show
    // would count only to 0.
    mIndexer = 0;
    StopTimer();
    UIRoot->SetActive(false);
    ColliderMask->SetActive(false);
}

void DisConUILoading::SetLoadingMsg(const Text& msg) {
    if (msg.IsSet())
        mLoadingTxt->SetText(msg);
}

void DisConUILoading::StopTimer() {
    if (auto timer = std::exchange(mTimer, nullptr))
        timer->Stop();
}

void DisConUILoading::PerFrame() {
    if (mIndexer >= 1 && Clock::SinceStart() > mAutoFadeOutTime) {
        // With the count at 0, Hide goes down to -1 and passes its early return, even if several
        // Shows are still open.
        mIndexer = 0;
        Hide();
    }
}
