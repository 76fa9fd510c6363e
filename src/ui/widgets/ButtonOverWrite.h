// ButtonOverWrite: a button that tells one tap, the second of two quick ones, and a finger that stays for a second:
//
//   /Head: {head: , ButtonTool.ButtonOverWrite: {mOneClick: OpenCard, mLongClick: AskToBlock}}
#pragma once

#include "engine/controls/Control.h"

namespace ButtonTool {

class ButtonOverWrite final : public engine::Control {
    DESCRIBED(ButtonOverWrite)

    Listeners<> OneClick, DoubleClick, LongClick;
    void Press(); // as if it were tapped once

    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;
    void OnPointerExit(const engine::PointerEvent&) override { mIsStartPress = false; }
    void OnPointerClick(const engine::PointerEvent& event) override;
    void OnKey(const engine::InputEvent& event) override; // enter presses it

protected:
    void Disabled() override; // forgets the press: the finger may leave while this is hidden
    void PerFrame() override;

private:
    Routine ShowPressed();
    void TellOf(const Listeners<>& clicks, const engine::Handler& click);

    engine::Handler mOneClick, mDoubleClick, mLongClick; // from the template
    bool mIsStartPress = false;                          // a press that may still become a long one
    bool mLongPressTrigger = false;                      // a press that was a long one
    double mPressDownTime = 0;
};

} // namespace ButtonTool
