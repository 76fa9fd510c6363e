/*
 * Keeps at most one button of a group chosen. FirstRun ties the buttons' clicks to the group; a
 * click then passes through ButtonSwitch, which heeds mIsCanSwitch, to SwitchFun, which stores the
 * choice and has the listed buttons show their new state.
 */
#include "ui/widgets/ButtonSwitchTool.h"

#include "engine/controls/Button.h"

DESCRIBE(ButtonSwitchSingle, Behaviour,
         FIELDS(mSelectTrue, mSelectFalse, mNoSelectTrue, mNoSelectFalse, onSelectClick))
DESCRIBE(ButtonSwitchTool, Behaviour, FIELDS(mIsCanSwitch, mIsIgnore, mInitBtn, mSwitchBtns))

void ButtonSwitchSingle::InitSwitch(const Ref<ButtonSwitchTool>& group) {
    Get<engine::Button>()->clicked.Add(
        {group, [group, self = Ref<ButtonSwitchSingle>(this)] { group->ButtonSwitch(self); }});
}

void ButtonSwitchSingle::SetButtonSwitchShow(bool selected) {
    // Showing comes before hiding, so a node that stands in both lists ends up hidden.
    SetShow(selected ? mSelectTrue : mNoSelectTrue, true);
    SetShow(selected ? mSelectFalse : mNoSelectFalse, false);
    if (selected)
        onSelectClick();
}

void ButtonSwitchSingle::SetShow(const List<Ref<Node>>& objects, bool show) {
    for (const auto& object : objects)
        object->SetActive(show);
}

void ButtonSwitchTool::FirstRun() {
    for (const auto& button : mSwitchBtns)
        button->InitSwitch(this);
    // Goes past mIsCanSwitch, so a group that ignores taps still gets its first choice, and that
    // button's onSelectClick is called.
    SwitchFun(mInitBtn);
}

void ButtonSwitchTool::ButtonSwitch(const Ref<ButtonSwitchSingle>& button) {
    if (mIsCanSwitch)
        SwitchFun(button);
}

void ButtonSwitchTool::SwitchFun(const Ref<ButtonSwitchSingle>& button) {
    if (mIsIgnore || !button || button == mSelectButton)
        return;
    // Stored before the buttons are told, so that an onSelectClick handler that asks for Selected
    // gets the new one.
    mSelectButton = button;
    for (const auto& each : mSwitchBtns)
        each->SetButtonSwitchShow(each == button);
}
