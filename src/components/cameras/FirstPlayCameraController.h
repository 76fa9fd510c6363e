// FirstPlayCameraController: lets the user see through the eyes of the avatar. Drags turn the avatar and tilt the view.
// Clear() gives the camera back.
#pragma once

#include "core/module/ManagerBase.h"

class FirstPlayCameraController final : public ManagerBase {
    DESCRIBED(FirstPlayCameraController)

    void CameraInit(const Ref<Node>& initnode, const Ref<Node>& follownode); // carries it; the head
    void OnDragView(float objx, float objy);
    void OnPlayerMove(float posx, float posy);
    static float ClampAngle(float value, float min, float max);

    bool caninput = true;
    Vector3 followoffest;

protected:
    void Listen(bool on) override;
    void OnUpdate() override;
    void OnClear() override;
    void Destroyed() override;

private:
    void GiveBack();

    Ref<Node> mcamera, startnode, follownode_;
    Vector3 startpos, movement;
    bool canmove = false;
};
