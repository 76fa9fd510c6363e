/*
 * Turns drags on its area into camera movement. The first pointer to go down owns the drag until
 * it is lifted or the area is disabled; others are ignored meanwhile.
 */
#include "games/spacewolf/chairs/SpaceRoomInput.h"

#include "core/events/MessageTypes.h"
#include "core/module/MoxEventType.h"
#include "player/hud/MoveHandle.h"

DESCRIBE(SpaceRoomInput, Behaviour, FIELDS(movehandle))

using engine::PointerEvent;

void SpaceRoomInput::OnPointerDown(const PointerEvent& event) {
    if (touchid)
        return;
    touchid = event.pointer;
    m_previousPressPosition = event.position;
    Watcher::Dispatch(MoxEventType::BeginDragView);
}

void SpaceRoomInput::OnDrag(const PointerEvent& event) {
    constexpr float DRAG_TO_ANGLE = 0.5f;
    // Without a drag under way touchid is empty and equals no pointer.
    if (touchid != event.pointer || (movehandle && movehandle->GetCanDrag()))
        return;
    const float speed = event.pointer == engine::InputEvent::Mouse ? 35 : 15;
    // Example: 20 units in a frame of 0.02 turn by 3 with a finger and by 7 with the mouse.
    const Vector2 way =
        (event.position - m_previousPressPosition) * DRAG_TO_ANGLE * Clock::FrameTime() * speed;
    m_previousPressPosition = event.position;
    Watcher::Dispatch(MessageTypes::camerahandle, way.x, way.y);
}

void SpaceRoomInput::OnPointerUp(const PointerEvent& event) {
    if (touchid == event.pointer)
        EndDrag();
}

void SpaceRoomInput::EndDrag() {
    if (!touchid)
        return;
    touchid.reset();
    // Zeros tell the listeners that the turning has ended.
    Watcher::Dispatch(MessageTypes::camerahandle, 0.f, 0.f);
}
