/*
 * Ties itself to the first finger that lands and passes its drags to CameraInputTouch, ignoring
 * other fingers, until that one lifts.
 */
#include "player/hud/CameraDrag.h"

#include "player/CameraInputTouch.h"

DESCRIBE(CameraDrag, Behaviour)

using engine::PointerEvent;

void CameraDrag::OnPointerDown(const PointerEvent& event) {
    if (minput)
        return;
    last_ = event;
    minput = Node::FindBehaviour<CameraInputTouch>();
    if (minput)
        minput->OnButtonDown(event);
}
void CameraDrag::OnDrag(const PointerEvent& event) {
    if (minput && event.pointer == last_.pointer)
        minput->OnDrag(event);
}
void CameraDrag::OnPointerUp(const PointerEvent& event) {
    if (minput && event.pointer == last_.pointer)
        Disabled();
}
void CameraDrag::Disabled() {
    // Emptied before the call, so one press gets one release, whether by lifting or disabling.
    if (auto input = std::exchange(minput, {}))
        input->OnPointerUp(last_);
}
