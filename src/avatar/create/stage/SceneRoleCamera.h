// SceneRoleCamera: the camera of the stage on which a character is made. It travels along places, and can change smoothly
// between seeing perspective and none.
// Not in use yet: _Destroy, SetOrthographic_Gender, InitRotate.
#pragma once

#include "engine/scene/Tween.h"

namespace engine {
class Camera;
}

class SceneRoleCamera final : public Behaviour {
    DESCRIBED(SceneRoleCamera)

    struct Pose {
        Vector3 position, angles;
        float fieldOfView = 60;
        float time = 0; // on the way there, in seconds; 0: it is left out
    };
    using Path = std::vector<Pose>;

    const Ref<engine::Camera>& MCamera() const { return _camera; }
    void SetCamera(const Ref<engine::Camera>& camera); // once
    void SetCameraEnable(bool enable);

    void SetStartPosition(const Pose& pose);
    // From its first place on; `action` is called at the end of the way, not when it is stopped.
    void SetMovePosition(const Path& path, const Callback<>& action, bool isTween = true);
    // From where the camera is.
    void SetMovePositionTween(const Path& path, const Callback<>& action, bool isTween = true);
    void Stop();
    void _Destroy(); // with its node

    void SetPerspective(float fieldOfView);
    void SetOrthographic_Gender() { SetOrthographic(7); }
    void SetOrthographic_Face() { SetOrthographic(1.3f); }
    bool ChangeProjection = false; // begins to change to the other one
    float ProjectionChangeTime = 0.5f;

    // Turning round with a thumb.
    void InitRotate();
    void SetInput(float x, float y);
    void HandleCameraRotate();
    Ref<Node> lookNode; // is tilted

protected:
    void PerFrame() override;
    void LateFrame() override;

private:
    void SetOrthographic(float size);
    void GoOn();

    Ref<engine::Camera> _camera;
    Path datas;
    int index = 0; // of the place that it travels to
    Callback<> mMoveCallBack;
    engine::Tween t1, t2, t3; // its place, its turn, its field of view
    bool _changing = false;
    float _currentT = 0; // how much of the change is done
    float R_H = 0, R_V = 0, lookAngle = 0, tiltAngle = 0;
};
