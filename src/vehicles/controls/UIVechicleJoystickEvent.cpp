/*
 * Passes a stick's movement on to the driving panel, together with the kind of control it stands
 * for. Until OnShow has given it a panel, movement is ignored.
 */
#include "vehicles/controls/UIVechicleJoystickEvent.h"

#include "core/events/MessageTypes.h"
#include "engine/controls/Joystick.h"

DESCRIBE(UIVechicleJoystickEvent, Behaviour, FIELDS(mButtonType))

void UIVechicleJoystickEvent::Created() {
    Get<engine::Joystick>()->moved.Add({this, &UIVechicleJoystickEvent::OnStick});
}
void UIVechicleJoystickEvent::Destroyed() {
    Watcher::Dispatch(MessageTypes::PlayerFootballShootJoystick, Vector3());
}

void UIVechicleJoystickEvent::OnStick(Vector2 way) {
    // (3, 4) has length 5 and becomes (0.6, 0.8). Within the ring the divisor is 1, so a small
    // push stays small.
    if (mPJoystick) // beyond the ring it is no faster
        mPJoystick->JoystickOperate(mButtonType, way / std::max(1.f, way.Length()));
}
