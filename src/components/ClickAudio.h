// ClickAudio: plays the click sound when its node is tapped.
#pragma once

#include "engine/input/PointerEvent.h"

class ClickAudio : public Behaviour, public engine::PointerHandler {
    DESCRIBED(ClickAudio)

    void OnPointerClick(const engine::PointerEvent& event) override;
};
