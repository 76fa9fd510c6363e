// SetSide: a small button that lies at an edge of the screen and can be dragged to another. A tap
// saves the debugger's log.
#pragma once

#include "engine/input/PointerEvent.h"

namespace engine {
class Canvas;
}

class SetSide final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(SetSide)
    Ref<engine::Canvas> cvs; // unless set, the nearest one above

    void Created() override;
    void FirstRun() override { SetRealPos(); }
    void LateFrame() override;
    void SetRealPos(); // to the nearest edge
    void Click();

    void OnPointerDown(const engine::PointerEvent&) override;
    void OnPointerUp(const engine::PointerEvent&) override; // a short drag is a tap too
    void OnBeginDrag(const engine::PointerEvent&) override {}
    void OnDrag(const engine::PointerEvent&) override;
    void OnEndDrag(const engine::PointerEvent&) override { SetRealPos(); }

private:
    Vector2 screen_;                // as it was put there
    long long curReconnectTime = 0; // when it was pressed
};
