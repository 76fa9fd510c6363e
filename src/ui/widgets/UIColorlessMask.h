// UIColorlessMask: keeps touches from everything for a while, without showing anything.
#pragma once

#include "core/Singleton.h"

class UIColorlessMask final : public brask::MonoSingleton<UIColorlessMask> {
    DESCRIBED(UIColorlessMask)

    void Show(float time); // for half a second more than that
    void Hide();

    void InitOnAwake() override { Hide(); }
    void PerFrame() override;

private:
    Ref<Node> m_mask;
    double m_timeOutStamp = 0; // game time; 0 while it is hidden
};
