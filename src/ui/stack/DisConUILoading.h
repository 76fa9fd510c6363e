// DisConUILoading: the busy indicator of a lost connection. Short waits don't show it, long ones
// don't hold the user for ever.
#pragma once

#include "core/timers/TimeManager.h"

namespace engine {
class Label;
}

class DisConUILoading final : public brask::MonoSingleton<DisConUILoading> {
    DESCRIBED(DisConUILoading)

    void Show(); // counted, as UILoading's
    void Hide();
    void SetLoadingMsg(const Text& msg); // an unset one changes nothing

    void InitOnAwake() override;
    void ReleaseOnDestroy() override { StopTimer(); }
    void PerFrame() override;

private:
    void StopTimer();

    float FadeInTime = 0.5f;
    float MaxDuration = 10;
    Ref<Node> UIRoot;
    Ref<Node> ColliderMask;
    Ref<engine::Label> mLoadingTxt;
    int mIndexer = 0;
    Shared<brask::InGameTimer> mTimer; // until the spinner shows
    double mAutoFadeOutTime = 0;
};
