// AniRoBtn: does its action in every frame for as long as it is held.
#pragma once

#include "animaker/stage/AniBtn.h"

class AniRoBtn final : public AniBtn {
    DESCRIBED(AniRoBtn)

    void Init(const Callback<>& action) { longPress = action; }
    void PressDown();
    void PressUp();

    void Created() override;
    void PerFrame() override;
    void Disabled() override { PressUp(); }

private:
    Callback<> longPress;
    bool isPointDown = false;
};
