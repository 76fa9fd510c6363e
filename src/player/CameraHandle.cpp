/*
 * Follows the first finger that goes down and ignores others until it is lifted. Each drag sends a
 * direction of length one, and the end of the drag sends zero.
 */
#include "player/CameraHandle.h"

#include "core/events/MessageTypes.h"

DESCRIBE(CameraHandle, Behaviour)

using engine::PointerEvent;

void CameraHandle::OnPointerDown(const PointerEvent& event) {
    if (!touchid)
        touchid = event.pointer;
}

void CameraHandle::OnDrag(const PointerEvent& event) {
    if (event.pointer != touchid)
        return;
    // A move of (3, 4) and one of (30, 40) both give (0.6, 0.8).
    Vector2 way = event.delta.Normalised();
    Watcher::Dispatch(MessageTypes::camerahandle, way.x, way.y);
}

void CameraHandle::OnPointerUp(const PointerEvent& event) {
    if (event.pointer == touchid)
        Disabled();
}

void CameraHandle::Disabled() {
    // The exchange forgets the finger and tells whether there was one, so zero is sent only after
    // a drag.
    if (std::exchange(touchid, std::nullopt))
        Watcher::Dispatch(MessageTypes::camerahandle, 0.f, 0.f);
}
