/*
 * Turns pointer events into moves, scales and turns for whoever set the actions. Single fingers
 * are handled as events come in, two fingers by comparing their places in PerFrame. Both leave
 * their last step in shared values, which RunOn fades out once there aren't two fingers.
 */
#include "ui/widgets/PaintFingerController.h"

DESCRIBE(PaintFingerController, Behaviour)

using engine::PointerEvent, engine::Pointers;

// Counted in frames, not seconds: after ten of them about 65 % of a way is gone.
constexpr float Smoothing = 0.1f; // the part of the way that is gone in a frame
constexpr float Still = 0.1f;     // pixels

void PaintFingerController::Clear() {
    SingleFingerClickDownAction = SingleFingerClickAction = SingleFingerMoveAction =
        SingleFingerMoveEndAction = DoubleFingerMoveAction = {};
    DoubleFingerScaleAction = DoubleFingerRotateAction = {};
}

// -- One finger ------------------------------------------------------------------------------------------------

std::vector<Pointers::Finger> PaintFingerController::FingersOn(const Node& area) {
    auto fingers = Pointers::Down();
    std::erase_if(fingers, [&](const Pointers::Finger& finger) {
        return !finger.on || !finger.on->IsUnder(area);
    });
    return fingers;
}

void PaintFingerController::OnPointerDown(const PointerEvent& event) {
    // A second finger makes the count 2, so no click follows when either lifts.
    isSingleClick = Fingers().size() == 1;
    if (!isSingleClick)
        return;
    // A new finger on the area stops what still runs on from the last drag.
    sangleMoveVal = {};
    SingleFingerClickDownAction(event.position);
}

void PaintFingerController::OnPointerClick(const PointerEvent& event) {
    if (std::exchange(isSingleClick, false))
        SingleFingerClickAction(event.position);
}

void PaintFingerController::OnBeginDrag(const PointerEvent&) {
    isSingleClick = false;
    isDragging_ = true;
}

void PaintFingerController::OnDrag(const PointerEvent& event) {
    // Two fingers are left to Follow, which would otherwise report the same movement again.
    if (Fingers().size() == 2)
        return;
    // Kept so that RunOn can go on from it when the finger lifts.
    sangleMoveVal = event.delta;
    SingleFingerMoveAction(event.delta);
}

void PaintFingerController::OnEndDrag(const PointerEvent& event) {
    isDragging_ = false;
    if (Fingers().size() != 2)
        SingleFingerMoveEndAction(event.position);
}

// -- Two of them -----------------------------------------------------------------------------------------------

void PaintFingerController::PerFrame() {
    // Just the wheel's direction counts: one step of 1.1 or 0.9 in a frame, however far it turned.
    if (float wheel = std::exchange(wheel_, 0); wheel != 0)
        DoubleFingerScaleAction(wheel > 0 ? 1.1f : 0.9f);
    auto fingers = Fingers();
    if (fingers.size() == 2)
        return Follow(fingers[0].position, fingers[1].position);
    // The next pair of fingers starts afresh in Follow.
    isDouble_ = false;
    // More fingers down than on this area means that one is elsewhere, and what runs on stops at
    // once.
    if (Pointers::Down().size() > fingers.size()) { // what is turned here may change
        moveVal = sangleMoveVal = {};
        scaleVal = 1;
    }
    RunOn();
}

void PaintFingerController::Follow(Vector2 first, Vector2 second) {
    Vector2 direction = second - first, centre = (first + second) / 2;
    // At least 1, as the next frame divides by the distance kept from this one.
    float distance = std::max(direction.Length(), 1.f);
    // In a pair's first frame the old values equal the new, so the factor is 1 and way and turn
    // are 0.
    if (!std::exchange(isDouble_, true)) {
        last = distance;
        lastCenter = centre;
        lastDir = direction;
    }
    // The signed angle from the old direction to the new, without a jump at half a turn: from (1,
    // 0) to (0, 1) it is 90 degrees.
    float turned = std::atan2(lastDir.x * direction.y - lastDir.y * direction.x,
                              lastDir.x * direction.x + lastDir.y * direction.y);
    // From 100 to 200 apart, the first factor is 1.1 and last becomes 110, then 119, so the
    // factors multiply up to 2 bit by bit. The turn isn't smoothed.
    scaleVal = 1 + (distance / last - 1) * Smoothing;
    moveVal = (centre - lastCenter) * Smoothing;
    last *= scaleVal;
    lastCenter = lastCenter + moveVal;
    lastDir = direction;
    DoubleFingerRotateAction(turned * 180 / std::numbers::pi_v<float>);
    DoubleFingerScaleAction(scaleVal);
    DoubleFingerMoveAction(moveVal);
}

void PaintFingerController::RunOn() {
    // Ways fade towards 0 and the factor towards 1: after 1.1 come 1.09, 1.081 and so on, for
    // about fifty frames.
    moveVal = moveVal * (1 - Smoothing);
    scaleVal += (1 - scaleVal) * Smoothing;
    if (std::abs(scaleVal - 1) > 0.0005f)
        DoubleFingerScaleAction(scaleVal);
    if (moveVal.Length() > Still)
        DoubleFingerMoveAction(moveVal);
    sangleMoveVal = sangleMoveVal * (1 - Smoothing); // a resting finger throws nothing
    // During a drag OnDrag reports the moves itself. After a last step of 10 pixels, 9, 8.1 and so
    // on follow.
    if (!isDragging_ && sangleMoveVal.Length() > Still)
        SingleFingerMoveAction(sangleMoveVal);
}
