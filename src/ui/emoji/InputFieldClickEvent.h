// InputFieldClickEvent: lies over a send button, "fasongBtn", and passes taps on to it.
#pragma once

#include "engine/input/PointerEvent.h"

class InputFieldClickEvent final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(InputFieldClickEvent)

    void OnPointerClick(const engine::PointerEvent& event) override;
};
