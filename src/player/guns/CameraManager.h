// CameraManager: the small motions of the view of somebody who shoots: each shot kicks it up, and shakes it for a moment.
// They go onto the node that carries the camera. With a keyboard one leans round a corner: Q to the left, E to the right.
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
    float ResultLeanPosition() const { return lean_ * 0.35f; } // to the right

protected:
    void FixedStep() override;
    void LateFrame() override;

private:
    void Lean(float time);
    struct Shake {
        float magnitude, fadeOut, time, start;
    };
    static float LevelOf(const Shake& shake);

    Ref<Node> shakenode;
    Vector3 CurrentRecoil, ResultRecoilRotation; // where it is kicked to, and is; degrees
    std::vector<Shake> profiles;
    float lean_ = 0; // from -1, left, to 1
};

} // namespace FPSEngine
