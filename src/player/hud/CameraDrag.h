// CameraDrag: lets a button be held and the camera be turned with the same finger, as where one fires. It
// hands its touches on to the page's CameraInputTouch.
#pragma once

#include "engine/input/PointerEvent.h"

class CameraDrag final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(CameraDrag)

    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;

protected:
    void Disabled() override;

private:
    Ref<class CameraInputTouch> minput; // while a finger is here
    engine::PointerEvent last_;
};
