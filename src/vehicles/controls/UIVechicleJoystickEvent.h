// UIVechicleJoystickEvent: a stick that one drives with; it stands beside the Joystick of the component `joystick`.
//
//   /Stick: {joystick: room, UIVechicleJoystickEvent: {mButtonType: HorizontalVertical}}
#pragma once

#include "vehicles/controls/UIVechicleOperate.h"

class UIVechicleJoystickEvent final : public Behaviour {
    DESCRIBED(UIVechicleJoystickEvent)

    void OnShow(const Ref<UIVechicleOperate>& panel) { mPJoystick = panel; }

protected:
    void Created() override;
    void Destroyed() override;

private:
    void OnStick(Vector2 way);

    VechicleOperateButtonType mButtonType = VechicleOperateButtonType::Horizontal;
    Ref<UIVechicleOperate> mPJoystick;
};
