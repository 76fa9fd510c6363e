// MoxColorPickClick: a surface on which a finger chooses a point, by a tap or a drag.
#pragma once

#include "engine/input/PointerEvent.h"

class MoxColorPickClick final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(MoxColorPickClick)

    Listeners<> Click;
    Vector3 ClickPoint() const { return point_; } // the last one, in the surface's own space

    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override { OnPointerDown(event); }

private:
    Vector3 point_;
};
