/*
 * Tells a single click, a double click and a long press apart, and reports each to the listeners
 * in code and then to the template's handler. OnPointerDown starts a press, PerFrame makes it a
 * long one after a second, and OnPointerClick then stays silent, because mLongPressTrigger remains
 * set until the next press.
 */
#include "ui/widgets/ButtonOverWrite.h"

#include "engine/ui/Theme.h"

namespace ButtonTool {

DESCRIBE(ButtonOverWrite, engine::Control, FIELDS(mOneClick, mDoubleClick, mLongClick),
         METHODS(Press))

using engine::PointerEvent;

void ButtonOverWrite::TellOf(const Listeners<>& clicks, const engine::Handler& click) {
    // A listener may destroy this button, and `click` is one of its fields. The reference is empty
    // then, and the handler isn't touched.
    Ref<ButtonOverWrite> self(this);
    clicks();
    if (self)
        click();
}

void ButtonOverWrite::Press() {
    if (IsRunning() && IsInteractable())
        TellOf(OneClick, mOneClick);
}

void ButtonOverWrite::OnPointerDown(const PointerEvent& event) {
    Control::OnPointerDown(event);
    mIsStartPress = IsInteractable();
    mLongPressTrigger = false;
    mPressDownTime = Clock::SinceStart();
}
void ButtonOverWrite::OnPointerUp(const PointerEvent& event) {
    Control::OnPointerUp(event);
    mIsStartPress = false;
}

void ButtonOverWrite::Disabled() {
    Control::Disabled();
    mIsStartPress = false;
}

void ButtonOverWrite::OnKey(const engine::InputEvent& event) {
    bool isEnter =
        event.kind == engine::InputEvent::Kind::KeyDown && event.key == engine::Key::Enter;
    // A key that is held down sends repeated events, which mustn't count as further clicks.
    if (!isEnter || event.repeated || !IsRunning() || !IsInteractable())
        return;
    StartRoutine(ShowPressed());
    Press();
}
Routine ButtonOverWrite::ShowPressed() {
    Hold(true);
    co_await RealSeconds(engine::Theme::Current().times["quick"]);
    Hold(false);
}

void ButtonOverWrite::PerFrame() {
    constexpr double longPress = 1;
    if (!mIsStartPress || Clock::SinceStart() <= mPressDownTime + longPress)
        return;
    // Ends the wait first, so that a finger that stays gets one long click and not another in each
    // frame.
    mIsStartPress = false;
    mLongPressTrigger = true;
    TellOf(LongClick, mLongClick);
}

void ButtonOverWrite::OnPointerClick(const PointerEvent& event) {
    if (mLongPressTrigger || !IsInteractable())
        return;
    // Two quick taps give OneClick and then DoubleClick; a third one, with a count of 3, gives
    // nothing.
    if (event.clickCount == 1)
        TellOf(OneClick, mOneClick);
    else if (event.clickCount == 2)
        TellOf(DoubleClick, mDoubleClick);
}

} // namespace ButtonTool
