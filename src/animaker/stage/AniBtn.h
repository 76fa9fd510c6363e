// AniBtn: says when a finger touches its node.
#pragma once

#include "engine/input/PointerEvent.h"

// Hands four pointer events on to callbacks that its owner sets. The event itself is dropped, so a
// callback learns what happened but not which finger did it or where.
class AniBtn : public Behaviour, public engine::PointerHandler {
    DESCRIBED(AniBtn)

    Callback<> PointerClick, PointerDown, PointerExit, PointerUp;

    void OnPointerClick(const engine::PointerEvent&) override { PointerClick(); }
    void OnPointerDown(const engine::PointerEvent&) override { PointerDown(); }
    void OnPointerExit(const engine::PointerEvent&) override { PointerExit(); }
    void OnPointerUp(const engine::PointerEvent&) override { PointerUp(); }
};
