/*
 * Passes a tap on to the listeners and then to the named handler, unless the button is off or
 * busy.
 */
#include "engine/controls/Button.h"

#include "engine/base/Type.h"

namespace engine {

DESCRIBE(Button, Control, FIELDS(click_, dots_, busy_), METHODS(Click, SetBusy))

void Button::Created() {
    if (dots_)
        dots_->SetActive(busy_);
}

void Button::Click() {
    // A listener may destroy the button, so click_ is touched only if it still exists.
    Ref<Button> self(this);
    clicked();
    if (self)
        click_();
}

void Button::OnPointerClick(const PointerEvent&) {
    if (IsInteractable() && !busy_)
        Click();
}

void Button::SetBusy(bool busy) {
    if (busy_ == busy)
        return;
    busy_ = busy;
    if (dots_)
        dots_->SetActive(busy);
    UpdateLook();
}

std::optional<ControlLook::Colours> Button::StateColours() const {
    if (!busy_)
        return {};
    // Alpha 0 makes ControlLook hide all but the shape.
    const float alpha = dots_ ? 0 : 0.4f; // an icon stays, faded
    return ControlLook::Colours{.inkAlpha = alpha};
}

} // namespace engine
