// HoldButton: tells its owner while a finger holds a node. One that is hidden meanwhile lets go.
//
//   /Up: {hud-button: main, icon: up, HoldButton: }
//
//   Up->held.Add({this, &SwimPanel::OnUp}); // void OnUp(bool isHeld)
#pragma once

#include "engine/input/PointerEvent.h"

class HoldButton final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(HoldButton)

    Listeners<bool> held;

    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;

protected:
    void Disabled() override;

private:
    std::optional<int> finger_;
};
