// CameraController: the camera that follows the user's avatar through the rooms.
#pragma once

#include "core/Singleton.h"

class PlayerCamera;
namespace engine {
class Camera;
}

class CameraController final : public Singleton<CameraController> {
    DESCRIBED(CameraController)

    void Init(); // makes the rig, once
    const Ref<PlayerCamera>& GetPlayerCamera() const { return playerCamera; }
    Ref<engine::Camera> GetCamera();
    void SetCharactor(const Ref<Node>& followed);
    // What is shown together with the user's avatar only.
    void SwitchPlayerSet(bool isShow);
    void SwitchPlayerSetChild(bool isshow);

private:
    Ref<PlayerCamera> playerCamera;
    Ref<Node> playerSet;
};
