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
    void Disabled() override; // the finger may leave meanwhile
    void PerFrame() override;

private:
    Routine ShowPressed();
    void TellOf(const Listeners<>& clicks, const engine::Handler& click);

    engine::Handler mOneClick, mDoubleClick, mLongClick; // from the template
    bool mIsStartPress = false;                          // it may still become a long one
    bool mLongPressTrigger = false;                      // it has
    double mPressDownTime = 0;
};

} // namespace ButtonTool
