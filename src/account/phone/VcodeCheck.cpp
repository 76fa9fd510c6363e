/*
 * Builds a code entry from separate fields, linked both ways in child order. A filled field locks
 * itself and unlocks the next, an emptied one goes back to the one before, and the last one sends
 * StartLogin. Apart from these handovers, just one field accepts input.
 */
#include "account/phone/VcodeCheck.h"

#include "account/LoginInData.h"
#include "engine/controls/InputField.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(VcodeInput, Behaviour)
DESCRIBE(VcodeCheck, Behaviour)

// -- One digit -----------------------------------------------------------------------------------------

void VcodeInput::Created() {
    mInput = ThisNode().GetBelow<engine::InputField>(Inactive::Include);
    mInput->changed.Add(
        {this, [this](const std::string& text) { text.empty() ? ToBefore() : ToNext(); }});
}

void VcodeInput::Init() {
    // Silent, since a change to empty text would call ToBefore and move the focus during the
    // reset.
    mInput->SetTextSilently("");
    CancelInput();
}

void VcodeInput::CanInput() {
    mInput->SetInteractable(true);
    mInput->Activate();
}

void VcodeInput::CancelInput() { mInput->SetInteractable(false); }
std::string VcodeInput::Input() const { return mInput->Text(); }

void VcodeInput::ToNext() {
    CancelInput();
    // Only the last field has no next one, so filling it signs in.
    if (NextInput)
        return NextInput->CanInput();
    auto data = Create<LoginInData>();
    data->loginType = LoginInData::PhoneAndCode;
    SendMessage(GameCustomEvent::StartLogin, data);
}

void VcodeInput::ToBefore() {
    // The first field has nowhere to go back to and stays open for input.
    if (!BeforeInput)
        return;
    CancelInput();
    BeforeInput->CanInput();
}

// -- All of them ---------------------------------------------------------------------------------------

void VcodeCheck::FirstRun() {
    for (Node* child : ThisNode().Children()) {
        auto input = child->Get<VcodeInput>();
        if (!VcodeInputList.empty()) {
            input->BeforeInput = VcodeInputList.back();
            VcodeInputList.back()->NextInput = input;
        }
        VcodeInputList.push_back(input);
    }
    // Uses each child's mInput, so their Created must have run by now. Init also needs at least
    // one child, as it opens the front one.
    Init();
}

void VcodeCheck::Init() {
    for (const auto& input : VcodeInputList)
        input->Init();
    VcodeInputList.front()->CanInput();
}

std::string VcodeCheck::GetCode() const {
    std::string code;
    for (const auto& input : VcodeInputList)
        code += input->Input();
    return code;
}
