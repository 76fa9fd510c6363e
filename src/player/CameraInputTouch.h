// CameraInputTouch: the area of the UI whose drags turn the camera: one finger turns it, two zoom.
// Not in use yet: IsPitchOnUIBesideCameraInput.
#pragma once

#include "engine/input/PointerEvent.h"

class CameraInputTouch final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(CameraInputTouch)

    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;
    void OnButtonDown(const engine::PointerEvent& event); // a finger that holds a button and turns

    bool caninput = true; // off while another area takes the touches

    // Whether something of the UI lies under the pointer, and no such area.
    static bool IsPitchOnUIBesideCameraInput();
    // Whether a finger there means the world: nothing of the UI lies over it but such an area.
    static bool IsWorldAt(Vector2 pixel);

protected:
    void Disabled() override;

private:
    struct Finger {
        int id;
        Vector2 position;
        bool holdsButton = false;
    };
    void Take(const Finger& finger);
    bool IsPinch() const;
    float Apart() const { return (fingerIds[0].position - fingerIds[1].position).Length(); }
    void OverRotate();

    std::vector<Finger> fingerIds; // two at most
    float apart_ = 0;              // the two, at the last step of the zoom
};
