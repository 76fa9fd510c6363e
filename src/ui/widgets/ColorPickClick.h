// ColorPickClick: a surface on which a finger chooses a point, by a tap or a drag.
#pragma once

#include "engine/input/PointerEvent.h"

namespace VantaClient {

class ColorPickClick final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(ColorPickClick)

    Listeners<Vector2> Click; // from (0, 0), its lower left corner, to (1, 1)

    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override { OnPointerDown(event); }
};

} // namespace VantaClient
