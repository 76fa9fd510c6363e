/*
 * Shows the controls that suit the vehicle and turns presses and stick movements into messages.
 * Buttons and sticks report here, the panel keeps the latest value of each control, and every
 * report sends all four values together. ShowOperate chooses the layout and clears those values;
 * horn and lights go out as a message of their own. The panel also opens a guide in landscape and
 * puts the screen back afterwards.
 */
#include "vehicles/controls/UIVechicleOperate.h"

#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/mvc/NewbieGuideConfig.h"
#include "vehicles/VehicleBase.h"
#include "vehicles/VehicleManager.h"
#include "vehicles/controls/UIVechicleJoystickEvent.h"
#include "vehicles/controls/UIVechicleOperate_Button.h"

#include <cmath>

DESCRIBE(UIVechicleOperate, Behaviour, FIELDS(mVehicleGuide), METHODS(Btn_VehicleGuideClose))

using Code = VechicleOperateButtonType;
using Vehicle::VehicleKingType;

void UIVechicleOperate::Created() {
    Watcher::On(MessageTypes::VehilceGuide, {this, &UIVechicleOperate::VehilceGuideFun});
}
void UIVechicleOperate::Destroyed() {
    Watcher::Off(MessageTypes::VehilceGuide, {this, &UIVechicleOperate::VehilceGuideFun});
}

// -- The layouts ---------------------------------------------------------------------------------------------

void UIVechicleOperate::OnShow() {
    ThisNode().Parent()->SetFirstSibling();
    // Not every layout has both buttons, so one that isn't found is skipped.
    auto answer = [this](Node* layout, const char* name, void (UIVechicleOperate::*method)()) {
        if (auto button = layout->FindDeep(name))
            button->Get<engine::Button>()->clicked.Add({this, method});
    };
    for (Node* layout : ThisNode().Children()) {
        layout->SetActive(false);
        answer(layout, "carHornBtn", &UIVechicleOperate::carHornBtnFun);
        answer(layout, "carLightBtn", &UIVechicleOperate::carLightBtnFun);
    }
}

// Call it with the type END to put the controls away: no layout is then shown. The same happens
// when no child bears the name of the type.
void UIVechicleOperate::ShowOperate(const Vehicle::VechicleOperateClass& vehicle) {
    for (Node* layout : ThisNode().Children())
        layout->SetActive(false); // also lets go of held buttons
    // Cleared after the layouts are off, so that a value sent by a button on its release doesn't
    // remain.
    mFrowardBtnValue = mHorizontalValue = mVerticalValue = 0;
    mBrakeBtnValue = false;
    layout_ = vehicle.type == VehicleKingType::END ? Ref<Node>()
                                                   : ThisNode().Find(EnumName(vehicle.type));
    if (!layout_)
        return;
    layout_->SetActive(true);
    // Hidden buttons and sticks are included, as they need the panel too if they are shown later.
    for (const auto& button : layout_->GetAllBelow<UIVechicleOperate_Button>(Inactive::Include))
        button->InitButton(this);
    for (const auto& stick : layout_->GetAllBelow<UIVechicleJoystickEvent>(Inactive::Include))
        stick->OnShow(this);
    if (auto horn = layout_->FindDeep("carHornBtn"))
        horn->SetActive(vehicle.carHorn);
    if (auto light = layout_->FindDeep("carLightBtn"))
        light->SetActive(vehicle.carLight);
    // Needs layout_ to be set, since the sign is looked for inside it.
    ShowLights();
    InitUserGuideConfig(layout_);
}

void UIVechicleOperate::InitUserGuideConfig(const Ref<Node>& layout) {
    auto config = Create<NewbieGuideConfig>();
    // The layout's name, which is that of the vehicle's type, tells the guide what to explain.
    config->mguide_trigge_pos = layout->Name();
    config->mView = layout;
    SendMessage(GameCustomEvent::OPEN_NewbieGuide_VIEW, config);
}

// -- Driving -------------------------------------------------------------------------------------------------

void UIVechicleOperate::OperateButton(Code type, float value) {
    switch (type) {
    case Code::Horizontal: mHorizontalValue = value; break;
    case Code::Vertical: mVerticalValue = value; break;
    case Code::Power: mFrowardBtnValue = value; break;
    case Code::Brake:
        mBrakeBtnValue = value > 0;
        // Braking drops power and steering but leaves the vertical value. Letting go doesn't bring
        // them back; they stay 0 until a control reports again.
        if (mBrakeBtnValue)
            mFrowardBtnValue = mHorizontalValue = 0;
        break;
    default: break;
    }
    VehicleHandle();
}

// The plain kinds take the stick's axes as they are. The two with power use its whole length as
// power, with the sign of way.y: (0.6, 0.8) gives power 1 and 0.6 aside, (0.6, -0.8) gives -1 and
// 0.6. A stick held exactly sideways counts as ahead.
void UIVechicleOperate::JoystickOperate(Code type, Vector2 way) {
    // A stick that points almost straight ahead or back doesn't steer.
    constexpr float straight = 0.98f;
    float length = way.Length();
    // The limit lies about 11.5 degrees from the vertical. (0.1, 0.99) is inside it and gives 0
    // aside. At rest the length is 0, the test fails and way.x is 0 anyway.
    float aside = std::abs(way.y) > straight * length ? 0 : way.x;
    float power = way.y < 0 ? -length : length;
    switch (type) {
    case Code::Horizontal: mHorizontalValue = way.x; break;
    case Code::Vertical: mVerticalValue = way.y; break;
    case Code::HorizontalVertical:
        mHorizontalValue = way.x;
        mVerticalValue = way.y;
        break;
    case Code::HorizontalPower:
        mFrowardBtnValue = power;
        mHorizontalValue = aside;
        break;
    case Code::VerticalPower:
        mFrowardBtnValue = power;
        mVerticalValue = aside;
        break;
    default: break;
    }
    VehicleHandle();
}

// Listeners tell the values apart by their order alone: vertical, horizontal, power, brake.
void UIVechicleOperate::VehicleHandle() const {
    Watcher::Dispatch(MessageTypes::VehicleShowmovehandle, mVerticalValue, mHorizontalValue,
                      mFrowardBtnValue, mBrakeBtnValue);
}

// -- Horn and lights -----------------------------------------------------------------------------------------

void UIVechicleOperate::carHornBtnFun() {
    Watcher::Dispatch(MessageTypes::VehicleOtherhandle, true, false);
}
void UIVechicleOperate::carLightBtnFun() {
    Watcher::Dispatch(MessageTypes::VehicleOtherhandle, false, true);
    // Reads the lights after the message, so the sign is right only if a listener has switched
    // them by the time Dispatch returns.
    ShowLights();
}

// Without a ridden vehicle, or with one that has no lights, the sign goes off.
void UIVechicleOperate::ShowLights() {
    auto vehicle = Vehicle::VehicleManager::GetInstance()->Ridden();
    auto lights = vehicle ? vehicle->ThisNode().Find("Carlight") : Ref<Node>();
    if (auto sign = layout_ ? layout_->FindDeep("Lit") : Ref<Node>())
        sign->SetActive(lights && lights->IsSwitchedOn());
}

// -- The guide -----------------------------------------------------------------------------------------------

void UIVechicleOperate::VehilceGuideFun() {
    // A second message while the guide is open must not get through: wasWide_ would then record
    // the landscape set here, and closing would not return to the earlier orientation.
    if (!mVehicleGuide || mVehicleGuide->IsSwitchedOn())
        return;
    mVehicleGuide->SetActive(true);
    wasWide_ = *LandScapeChange::isLandscape;
    LandScapeChange::ScreenOrientation(true);
}
void UIVechicleOperate::Btn_VehicleGuideClose() {
    mVehicleGuide->SetActive(false);
    LandScapeChange::ScreenOrientation(wasWide_);
}
