// CameraHandle: an area whose drags turn the camera at one pace, however fast the finger moves. CameraInputTouch
// turns it as far as the finger goes.
#pragma once

#include "engine/input/PointerEvent.h"

class CameraHandle final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(CameraHandle)

    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;

protected:
    void Disabled() override;

private:
    std::optional<int> touchid; // while it is dragged
};
