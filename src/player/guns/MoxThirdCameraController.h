// MoxThirdCameraController: looks over the shoulder of somebody who aims. It borrows the room's camera, turns with
// the drags that turn that one, and its player looks where it looks.
// Not in use yet: CheckView.
#pragma once

#include "core/module/ManagerBase.h"
#include "player/HeldCamera.h"

namespace engine {
class Camera;
}

class MoxThirdCameraController final : public ManagerBase {
    DESCRIBED(MoxThirdCameraController)

    static Ref<MoxThirdCameraController> Instance() { return *newest_; }

    // With the room's own camera, until End(). None without one.
    static Ref<MoxThirdCameraController> Begin(const Ref<Node>& player);
    void End();

    using ManagerBase::Init;
    void Init(const Ref<Node>& player, const Ref<engine::Camera>& camera);
    void SetPosAndRot(float x, float y); // a drag, in pixels
    bool CheckView(Vector3 from) const;  // whether nothing hides the player from there

    bool isAiming = false; // from nearer

protected:
    void OnRegEvent() override;
    void OnDisRegEvent() override;
    void OnUpdate() override;
    void LateFrame() override;
    void OnClear() override; // gives the camera back as it was
    void Destroyed() override { Clear(); }

private:
    void Place(float time);
    float Depth() const;

    static inline PerWorld<Ref<MoxThirdCameraController>> newest_;
    Ref<engine::Camera> mcamera;
    HeldCamera held_;
    Ref<Node> player;
    float yaw_ = 0, tilt_ = 0, depth_ = 0;

    Ref<Node> startparent;
    Vector3 startpos, starterot;
    float fieldsize = 60;
};
