/*
 * Turns the drag of one finger into a direction and moves ring and knob to match. A press takes
 * the finger and may bring the ring, Follow works out the value from each position, and
 * HeldChanged(false) puts everything back. Positions are compared within the joystick's own node,
 * and lengths count in ring radii.
 */
#include "engine/controls/Joystick.h"

#include "engine/base/Type.h"
#include "engine/ui/Rectangle.h"

namespace engine {

DESCRIBE(Joystick, Control, FIELDS(ring_, knob_, arrow_, way_, comes_, stays_), METHODS(Release))

// Parts of the ring's radius that a resting thumb wanders. The smaller one holds while one walks, so
// that nobody stumbles at the border.
constexpr float StartsAt = 0.15f, EndsAt = 0.1f;

void Joystick::Created() {
    if (!ring_ || !knob_)
        throw Error("a joystick needs a ring and a knob");
    rest_ = ring_->Rectangle().AnchoredPosition();
    HeldChanged(false);
}

void Joystick::SetRestPosition(Vector2 position) {
    rest_ = position;
    if (!IsHeld())
        Put(rest_, rest_);
}

void Joystick::Put(Vector2 ring, Vector2 knob) {
    ring_->Rectangle().SetAnchoredPosition(ring);
    knob_->Rectangle().SetAnchoredPosition(knob);
}

void Joystick::OnPointerDown(const PointerEvent& event) {
    if (finger_ || !IsInteractable())
        return; // the first one leads
    finger_ = event.pointer;
    Control::OnPointerDown(event);
    if (comes_) {
        // The ring still lies at rest_ here, as the end of the last hold put it there, so rest_
        // plus this way is the thumb's place.
        Vector2 way = event.PositionIn(ThisNode()) - ring_->Rectangle().AreaIn(ThisNode()).Centre();
        Put(rest_ + way, rest_ + way);
    }
    Follow(event);
}

void Joystick::OnDrag(const PointerEvent& event) {
    if (event.pointer == finger_)
        Follow(event);
}

void Joystick::OnPointerUp(const PointerEvent& event) {
    if (event.pointer == finger_)
        Release();
}

void Joystick::Follow(const PointerEvent& event) {
    if (!IsInteractable())
        return Release();
    const class Rectangle& ring = ring_->Rectangle();
    float radius = std::max(1.0f, std::min(ring.Width(), ring.Height()) / 2);
    Vector2 way = (event.PositionIn(ThisNode()) - ring.AreaIn(ThisNode()).Centre()) / radius;
    if (way_ == JoystickWay::Across)
        way.y = 0;
    if (way_ == JoystickWay::UpDown)
        way.x = 0;
    float out = way.Length();
    Vector2 middle = ring.AnchoredPosition();
    if (out > FarthestOut) {
        // At 2 radii the ring moves on by 2 * (1 - 1.5 / 2) = 0.5, which leaves the thumb 1.5 from
        // its middle.
        if (comes_)
            middle += way * (radius * (1 - FarthestOut / out));
        way = way * (FarthestOut / out);
    }
    // The knob stops at the ring's edge, though the value goes on to 1.5.
    Put(middle, middle + way * (radius / std::max(1.0f, way.Length())));

    // At 0.12 a walk goes on, but none starts.
    Vector2 value = out > (value_ == Vector2::Zero ? StartsAt : EndsAt) ? way : Vector2::Zero;
    if (value == value_)
        return;
    value_ = value;
    ShowArrow();
    moved(value);
}

void Joystick::ShowArrow() {
    if (!arrow_)
        return;
    arrow_->SetActive(value_ != Vector2::Zero);
    // A thumb straight up gives 0 degrees, one to the right -90.
    arrow_->SetLocalAngles({0, 0, std::atan2(-value_.x, value_.y) * RadiansToDegrees});
}

void Joystick::HeldChanged(bool held) {
    if (ring_ && knob_) { // at the end of a world they may go first
        ring_->SetActive(held || stays_);
        knob_->SetActive(held || stays_);
        if (!held)
            Put(rest_, rest_);
    }
    if (held)
        return;
    value_ = {};
    ShowArrow();
    // Without a finger nobody is told, as in the call from Created.
    if (std::exchange(finger_, {}))
        moved({});
}

} // namespace engine
