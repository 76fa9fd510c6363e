// SpaceRoomInput: the area on which a finger turns the camera in a room with SpaceRoomChairs.
#pragma once

#include "engine/input/PointerEvent.h"

class MoveHandle;

class SpaceRoomInput final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(SpaceRoomInput)

    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;

protected:
    void Disabled() override { EndDrag(); }

private:
    void EndDrag();

    Ref<MoveHandle> movehandle; // from the template
    std::optional<int> touchid; // the finger, while one turns
    Vector2 m_previousPressPosition;
};
