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

void SliderObjRotate::OnPointerDown(const engine::PointerEvent& event) {
    if (!playerobj())
        return;
    lastPosition = event.position;
    startclick = true;
}

void SliderObjRotate::OnDrag(const engine::PointerEvent& event) {
    Ref<Node> player = playerobj();
    if (!player)
        return;
    startclick = false;
    float degrees = (lastPosition.x - event.position.x) / dragfriction * sensitivity * 0.5f;
    lastPosition = event.position;
    player->SetRotation(Quaternion::FromAngles({0, degrees, 0}) * player->Rotation());
}

void SliderObjRotate::OnPointerUp(const engine::PointerEvent&) {
    if (!playerobj() || !startclick)
        return;
    if (auto hub = NewMainController::GetInstance())
        hub->ToRay();
}
