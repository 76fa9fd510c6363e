// CameraInputTouch: the area of the UI whose drags turn the camera.
#pragma once

class CameraInputTouch final : public Behaviour {
    DESCRIBED(CameraInputTouch)
};
