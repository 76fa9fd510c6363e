// UIAniRectScale: while it is held, says twice a second how far two fingers have come together since they began. Below 0
// they went apart.
#pragma once

#include "animaker/stage/AniBtn.h"

class UIAniRectScale final : public AniBtn {
    DESCRIBED(UIAniRectScale)

    Callback<float> m_OnLongpress;

    void Created() override;
    void PerFrame() override;

private:
    void Pinch();
    bool isPointDown = false;
    double lastInvokeTime = 0;
    std::optional<float> distance; // of the fingers when they began
};
