// UIVechicleOperate: what the driver of a vehicle holds. Each kind has a layout of buttons and sticks, the child with the
// kind's name. All that they say together goes out as MessageTypes::VehicleShowmovehandle.
#pragma once

#include "vehicles/VechicleOperateClass.h"

// What a control steers. The last three are for sticks, Power and Brake for buttons.
ENUM(VechicleOperateButtonType, Horizontal, Vertical, Power, Brake, HorizontalVertical,
     HorizontalPower, VerticalPower)

class UIVechicleOperate final : public Behaviour {
    DESCRIBED(UIVechicleOperate)

    void OnShow(); // the page has come
    void ShowOperate(const Vehicle::VechicleOperateClass& vehicle);

    // -- From the controls -----------------------------------------------------------------------------------
    void OperateButton(VechicleOperateButtonType type, float value);
    void JoystickOperate(VechicleOperateButtonType type, Vector2 way); // at most 1 long

    void carHornBtnFun();
    void carLightBtnFun();
    void Btn_VehicleGuideClose(); // for the template

protected:
    void Created() override;
    void Destroyed() override;

private:
    void VehicleHandle() const;
    void VehilceGuideFun();
    void ShowLights();
    void InitUserGuideConfig(const Ref<Node>& layout);

    Ref<Node> mVehicleGuide; // explains how one drives
    bool wasWide_ = true;    // the screen, before it
    Ref<Node> layout_;
    float mHorizontalValue = 0, mVerticalValue = 0, mFrowardBtnValue = 0;
    bool mBrakeBtnValue = false;
};
