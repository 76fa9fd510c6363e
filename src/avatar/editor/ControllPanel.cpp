/*
 * Turns one finger's place on a pad into two values from -1 to 1, moves the knob there and reports
 * them. The first finger down holds the pad until it lifts or the pad is disabled; other fingers
 * are ignored meanwhile.
 */
#include "avatar/editor/ControllPanel.h"

#include "engine/ui/Rectangle.h"

DESCRIBE(ControllPanel, Behaviour, FIELDS(center))

using engine::PointerEvent;

void ControllPanel::Init(float x, float y) {
    // Maps -1 to 1 onto anchors from 0 to 1: x = 0.5 puts the knob at 0.75 of the width.
    const Vector2 place = Vector2{x + 1, y + 1} / 2;
    center->Rectangle().SetAnchors(place, place);
    center->Rectangle().SetAnchoredPosition({});
}

void ControllPanel::OnPointerDown(const PointerEvent& event) {
    if (finger_)
        return;
    finger_ = event.pointer;
    Follow(event);
}

void ControllPanel::OnDrag(const PointerEvent& event) {
    if (finger_ == event.pointer)
        Follow(event);
}

void ControllPanel::OnPointerUp(const PointerEvent& event) {
    if (finger_ == event.pointer)
        Disabled();
}

void ControllPanel::Disabled() {
    // The finger is cleared before letGo is called, so one touch gives one call, and being
    // disabled untouched gives none.
    if (std::exchange(finger_, {}))
        letGo();
}

void ControllPanel::Follow(const PointerEvent& event) {
    const Rect pad = ThisNode().Rectangle().Area();
    const Vector2 way = event.PositionIn(ThisNode()) - pad.Centre();
    // On a pad 200 wide, 50 right of the centre gives 0.5, and 150 is held at 1. The minimum size
    // of 1 avoids dividing by zero.
    const Vector2 value{std::clamp(2 * way.x / std::max(pad.width, 1.f), -1.f, 1.f),
                        std::clamp(2 * way.y / std::max(pad.height, 1.f), -1.f, 1.f)};
    Init(value.x, value.y);
    valueChangeAction(value);
}
