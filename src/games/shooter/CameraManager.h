// CameraManager: the small motions of the view of somebody who shoots: each shot kicks it up, and shakes it for a moment.
// They go onto the node that carries the camera.
#pragma once

namespace engine {
class Camera;
}

namespace FPSEngine {

class CameraManager final : public Behaviour {
    DESCRIBED(CameraManager)

    void Init(const Ref<engine::Camera>& camera, const Ref<Node>& shakenode);
    void Clear();
    void ApplyRecoil(float multiplier, bool aiming);
    void ShakeCameras(float multiplier, float fadeOutTime);

protected:
    void FixedStep() override;
    void LateFrame() override;

private:
    struct Shake {
        float magnitude, fadeOut, time, start;
    };
    static float LevelOf(const Shake& shake);

    Ref<Node> shakenode;
    Vector3 CurrentRecoil, ResultRecoilRotation; // where it is kicked to, and is; degrees
    std::vector<Shake> profiles;
};

} // namespace FPSEngine
