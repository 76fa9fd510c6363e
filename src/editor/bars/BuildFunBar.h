// BuildFunBar: stands over the chosen thing and knows whether a finger is on it.
#pragma once

#include "editor/bars/EditBar.h"
#include "engine/input/PointerEvent.h"

class BuildFunBar final : public EditBar, public engine::PointerHandler {
    DESCRIBED(BuildFunBar)

    void OnPointerDown(const engine::PointerEvent&) override { enter = true; }
    void OnPointerUp(const engine::PointerEvent&) override { enter = false; }
    bool enter = false;
};
