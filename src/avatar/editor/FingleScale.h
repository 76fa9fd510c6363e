// FingleScale: an area where one finger turns a model and two fingers move and zoom it. Whoever sets
// an action does that step himself; otherwise it is the avatar preview and the main camera.
#pragma once

#include "engine/input/PointerEvent.h"

namespace VantaClient {

class FingleScale final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(FingleScale)

    Callback<float> rotateAction;             // the way to the right, in pixels
    Callback<float> scaleAction;              // above 1: the fingers spread
    Callback<Vector2> moveAction;             // the way, in pixels
    Callback<Vector2> SingleFingerMoveAction; // after each step of one finger

    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;

private:
    void FollowOne(Vector2 finger);
    void FollowTwo(Vector2 first, Vector2 second);
    void Forget();
    void RoleRotate();
    void CameraMove();
    void CameraViewPortScale();

    float output = 0; // this distance of the fingers by the last one
    bool isTouch = false;
    Vector2 finger1pos, finger2pos;
    float distance = 0;
    Vector2 offset; // the last step
};

} // namespace VantaClient
