// CameraController: the camera that follows the user's avatar through the rooms.
#pragma once

#include "core/Singleton.h"

namespace engine {
class Camera;
}

class CameraController final : public Singleton<CameraController> {
    DESCRIBED(CameraController)

    void Init();
    Ref<engine::Camera> GetCamera();
};
