// ButtonSwitchTool: buttons of which one is chosen. Each shows some nodes while it is, and others while it isn't:
//
//   ButtonSwitchTool: {mInitBtn: Day, mSwitchBtns: [Day, Night]}
//   /Day: {button: , ButtonSwitchSingle: {mSelectTrue: [Sun], mNoSelectFalse: [Sun], onSelectClick: ShowDay}}
#pragma once

#include "engine/scene/Handler.h"

class ButtonSwitchTool;

class ButtonSwitchSingle final : public Behaviour {
    DESCRIBED(ButtonSwitchSingle)

    void InitSwitch(const Ref<ButtonSwitchTool>& group);
    void SetButtonSwitchShow(bool selected);

private:
    static void SetShow(const List<Ref<Node>>& objects, bool show);

    List<Ref<Node>> mSelectTrue, mSelectFalse;     // shown and hidden while it is chosen
    List<Ref<Node>> mNoSelectTrue, mNoSelectFalse; // while it isn't
    engine::Handler onSelectClick;
};

class ButtonSwitchTool final : public Behaviour {
    DESCRIBED(ButtonSwitchTool)

    void ButtonSwitch(const Ref<ButtonSwitchSingle>& button); // it was tapped
    void SwitchFun(const Ref<ButtonSwitchSingle>& button);
    const Ref<ButtonSwitchSingle>& Selected() const { return mSelectButton; }

protected:
    void FirstRun() override;

private:
    bool mIsCanSwitch = true; // by taps
    bool mIsIgnore = false;   // nothing is ever chosen
    Ref<ButtonSwitchSingle> mInitBtn, mSelectButton;
    List<Ref<ButtonSwitchSingle>> mSwitchBtns;
};
