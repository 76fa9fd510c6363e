// SliderObjRotate: an area whose drags turn the user's avatar; a tap opens its editor.
#pragma once

#include "engine/input/PointerEvent.h"

class SliderObjRotate final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(SliderObjRotate)

    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;

    void Enabled() override { startclick = false; }
    void Disabled() override { startclick = false; }

private:
    Ref<Node> playerobj(); // none while there is no avatar

    float sensitivity = 1;
    float dragfriction = 0.3f;
    Vector2 lastPosition;
    Ref<Node> _playerobj;
    bool startclick = false; // pressed and not dragged since
};
