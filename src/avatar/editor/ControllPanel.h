// ControllPanel: a square pad with a knob, which sets two values at once: how far to the right, and how far up, each from
// -1 to 1. The avatar editors shape with it what moves two ways.
//
//   pad->valueChangeAction = {this, &FacePage::OnPad};
//   pad->Init(eyes.x, eyes.y);
#pragma once

#include "engine/input/PointerEvent.h"

class ControllPanel final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(ControllPanel)

    Callback<Vector2> valueChangeAction;
    Callback<> letGo; // by the finger, after a change

    void Init(float x, float y); // tells nobody

    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnBeginDrag(const engine::PointerEvent&) override {} // no scroll view may have it
    void OnDrag(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;

protected:
    void Disabled() override; // another finger may have left the page

private:
    void Follow(const engine::PointerEvent& event);

    Ref<Node> center; // the knob
    std::optional<int> finger_;
};
