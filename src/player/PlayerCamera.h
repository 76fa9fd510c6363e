// PlayerCamera: the rig that carries the room's camera: it follows somebody, turns and zooms by touch, and
// stays in front of walls. Most features steer it by the events of MessageTypes that begin with "camera".
#pragma once

namespace engine {
class Camera;
}

class PlayerCamera final : public Behaviour {
    DESCRIBED(PlayerCamera)

    void SetCharactor(const Ref<Node>& charactor, int cameraType);
    Ref<engine::Camera> GetCamera() const;
    Ref<Node> GetCameraTran() const;
    Ref<Node> GetLookNode() const;
    void UpdataCameraPos(); // follows now, after a jump
    void ReversalRotate();  // looks where that somebody looks
    void SetCameraRotate(float lookAngle, float tiltAngle);
    void SetStartRotate();
    void LimitMinCameraFieldView(bool wide);
    void SetPhotoCameraField(bool isin);
    void CameraSuoFang(bool listens); // to pinches
    Vector3 MOffset() const;
};
