/*
 * Measures two fingers while the button is held and reports their change in distance at intervals.
 */
#include "animaker/view/UIAniRectScale.h"

#include "engine/input/Pointers.h"

DESCRIBE(UIAniRectScale, AniBtn)

void UIAniRectScale::Created() {
    PointerDown = {this, [this] { isPointDown = true; }};
    PointerUp = {this, [this] {
                     isPointDown = false;
                     distance.reset();
                 }};
}

void UIAniRectScale::PerFrame() {
    constexpr double interval = 0.5;
    if (!isPointDown || Clock::Now() - lastInvokeTime <= interval)
        return;
    lastInvokeTime = Clock::Now();
    Pinch();
}

void UIAniRectScale::Pinch() {
    constexpr float Pixels = 100; // make 1
    const auto fingers = engine::Pointers::Down();
    if (fingers.size() != 2)
        return distance.reset();
    // Begun 300 pixels apart, fingers now at 200 give 1 and at 400 give -1. The start stays the
    // measure until the button is let go or the number of fingers isn't two.
    const float now = Vector2::Distance(fingers[0].position, fingers[1].position);
    if (distance)
        m_OnLongpress((*distance - now) / Pixels);
    else
        distance = now;
}
