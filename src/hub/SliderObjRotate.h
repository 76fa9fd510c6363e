// SliderObjRotate: an area whose drags turn the user's avatar; a tap opens its editor.
#pragma once

#include "engine/input/PointerEvent.h"

class SliderObjRotate final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(SliderObjRotate)

    void OnDrag(const engine::PointerEvent& event) override;
    void OnPointerClick(const engine::PointerEvent& event) override;

private:
    Ref<Node> playerobj(); // none while there is no avatar

    float sensitivity = 1;
    float dragfriction = 0.3f;
    Ref<Node> _playerobj;
};
