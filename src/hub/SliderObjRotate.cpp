/*
 * Turns the avatar about its upright axis by the sideways part of a drag, and passes taps to the
 * hub's controller.
 */
#include "hub/SliderObjRotate.h"

#include "hub/NewMainController.h"
#include "player/PlayerController.h"

DESCRIBE(SliderObjRotate, Behaviour, FIELDS(sensitivity, dragfriction))

Ref<Node> SliderObjRotate::playerobj() {
    if (!_playerobj)
        if (auto player = OwnPlayer())
            _playerobj = &player->ThisNode();
    return _playerobj;
}

void SliderObjRotate::OnDrag(const engine::PointerEvent& event) {
    Ref<Node> player = playerobj();
    if (!player)
        return;
    // With the default fields, a delta of 6 gives -6 / 0.3 * 1 * 0.5 = -10 degrees; a larger
    // dragfriction turns it less.
    const float degrees = -event.delta.x / dragfriction * sensitivity * 0.5f;
    player->SetRotation(Quaternion::FromAngles({0, degrees, 0}) * player->Rotation());
}

void SliderObjRotate::OnPointerClick(const engine::PointerEvent& event) {
    if (auto hub = NewMainController::GetInstance(); hub && playerobj())
        hub->ToRay(event.position);
}
