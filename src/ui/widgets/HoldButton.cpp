/*
 * Follows the first finger that comes down and ignores others until it lifts or the node is
 * disabled.
 */
#include "ui/widgets/HoldButton.h"

DESCRIBE(HoldButton, Behaviour)

using engine::PointerEvent;

void HoldButton::OnPointerDown(const PointerEvent& event) {
    if (finger_)
        return;
    finger_ = event.pointer;
    held(true);
}
void HoldButton::OnPointerUp(const PointerEvent& event) {
    if (event.pointer == finger_)
        Disabled();
}
void HoldButton::Disabled() {
    // Release and hiding both end here; the exchange lets held(false) go out once per hold.
    if (std::exchange(finger_, {}))
        held(false);
}
