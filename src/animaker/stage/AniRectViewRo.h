// AniRectViewRo: a strip on which a finger turns the chosen bones or the camera.
#pragma once

#include "engine/input/PointerEvent.h"

class UIAnimationMaker;

ENUM(EAniRectViewRo, None, X, Y, CameraX, CameraY, CameraZ)

class AniRectViewRo final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(AniRectViewRo)

    void InitAniRectViewRo(const Ref<UIAnimationMaker>& view, EAniRectViewRo kind);
    void OnDrag(const engine::PointerEvent& event) override;

private:
    Ref<UIAnimationMaker> uIAnimationMaker;
    EAniRectViewRo eAniRectViewRo = EAniRectViewRo::None;
};
