// TweenObj: shrinks what is tapped for a moment.
#pragma once

#include "engine/input/PointerEvent.h"
#include "engine/scene/Tween.h"

class TweenObj final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(TweenObj)

    float time = 0.5f, scale = 0.9f;
    void OnPointerClick(const engine::PointerEvent& event) override;

private:
    engine::Tween tween;
};
