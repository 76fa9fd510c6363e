// ThridPlayerCameraController: the camera of the editors' view from all sides. Its own node is the point that is looked at,
// and carries the camera: a drag turns the camera around it, the stick moves it over the ground.
#pragma once

#include "core/module/ManagerBase.h"

class ThridPlayerCameraController final : public ManagerBase {
    DESCRIBED(ThridPlayerCameraController)

    static constexpr float MAX_ANGLE_Y = 80, MIN_ANGLE_Y = -10; // degrees above the ground

    void SetEnable(bool enable); // off, it hears nothing

    // What the fingers do, as the events of the editors' touch area say it.
    void StartRotate();
    void EndRotate(bool reset); // back to where it began
    void OnDragView(float x, float y);
    void OnPlayerMove(float x, float y);
    void OnThridCameraFocusOn(const Ref<Node>& target); // it is looked at from now on

protected:
    void OnInit() override; // from where the camera is now
    void Listen(bool on) override;
    void LateFrame() override;

private:
    void OnEndDragView() { EndRotate(false); }
    void CountOffest();
    void LookAtCentre();

    bool caninput = false;
    float m_distance = 5;
    Vector2 angles_, began_; // around the point, and above the ground
    Vector2 dragdir, stick_;
};
