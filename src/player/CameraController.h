// CameraController: the camera that follows the user's avatar through the rooms.
// Not in use yet: CalLocalRectToWorldPositon.
#pragma once

#include "core/Singleton.h"
#include "core/util/NodeOf.h"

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
    // Where this camera sees a point of the scene, for SetPosition() of something in `rect`.
    Vector3 CalWorldPositionToLocalRect(const NodeOf& rect, Vector3 worldPoint);
    // The point of the scene, one unit from the camera, that lies behind a place in the UI.
    Vector3 CalLocalRectToWorldPositon(Vector3 uiPosition);
    // What is shown together with the user's avatar only.
    void SwitchPlayerSet(bool isShow);
    void SwitchPlayerSetChild(bool isshow);

private:
    Ref<PlayerCamera> playerCamera;
    Ref<Node> playerSet;
};
