/*
 * Tracks up to two fingers and turns their moves into camera events. A lone finger, or two of
 * which one holds a button, sends turns; two free fingers send zoom steps. When the last finger is
 * lifted or the area is disabled, OverRotate sends zero and ends the touch.
 */
#include "player/CameraInputTouch.h"

#include "core/events/MessageTypes.h"
#include "engine/input/Pointers.h"

#include <algorithm>

DESCRIBE(CameraInputTouch, Behaviour)

using engine::PointerEvent;

bool CameraInputTouch::IsPitchOnUIBesideCameraInput() {
    auto nodes = engine::Pointers::AllAt(engine::Pointers::Position());
    return !nodes.empty() && std::ranges::none_of(nodes, [](const Ref<Node>& node) {
        return bool(node->Get<CameraInputTouch>());
    });
}

bool CameraInputTouch::IsWorldAt(Vector2 pixel) {
    // Nothing under the pixel counts as the world too.
    const auto above = engine::Pointers::At(pixel);
    return !above || above->Get<CameraInputTouch>();
}

void CameraInputTouch::OnPointerDown(const PointerEvent& event) {
    Take({.id = event.pointer, .position = event.position});
}
void CameraInputTouch::OnButtonDown(const PointerEvent& event) {
    Take({.id = event.pointer, .position = event.position, .holdsButton = true});
}
void CameraInputTouch::Take(const Finger& finger) {
    // A third finger is ignored for good, even if one of the two is lifted later: it has to go
    // down again.
    if (!caninput || fingerIds.size() == 2)
        return;
    fingerIds.push_back(finger);
    // The zoom starts from the present distance, so putting down the second finger causes no jump.
    if (IsPinch())
        apart_ = Apart();
}

// Whoever fires with one thumb looks round with the other.
bool CameraInputTouch::IsPinch() const {
    return fingerIds.size() == 2 && std::ranges::none_of(fingerIds, &Finger::holdsButton);
}

void CameraInputTouch::OnDrag(const PointerEvent& event) {
    constexpr float ZoomStep = 3; // pixels
    auto finger = std::ranges::find(fingerIds, event.pointer, &Finger::id);
    if (finger == fingerIds.end())
        return;
    if (!caninput) { // dropped, or its whole way would count once the area listens again
        fingerIds.erase(finger);
        return;
    }
    // The position is renewed during a pinch as well, so the finger that stays turns the camera
    // from where it is, without a leap.
    Vector2 way = event.position - std::exchange(finger->position, event.position);
    if (!IsPinch()) {
        Watcher::Dispatch(MessageTypes::camerahandle, way.x, way.y);
        // A turn by mouse also reports a touch; OverRotate takes that back.
        if (event.pointer == engine::InputEvent::Mouse)
            Watcher::Dispatch(MessageTypes::camerahandleTouch, true);
    } else if (float wider = Apart() - apart_; std::abs(wider) >= ZoomStep) {
        // apart_ moves only when a step is sent, so slow spreading adds up: from 100 to 102 pixels
        // nothing happens, at 104 a zoom of 0.4 goes out and 104 is the new start.
        Watcher::Dispatch(MessageTypes::camerascalehandle, wider / 10);
        apart_ = Apart();
    }
}

void CameraInputTouch::OnPointerUp(const PointerEvent& event) {
    if (std::erase_if(fingerIds, [&](const Finger& finger) { return finger.id == event.pointer; }))
        OverRotate();
}
void CameraInputTouch::Disabled() {
    fingerIds.clear();
    OverRotate();
}

void CameraInputTouch::OverRotate() {
    // While one finger remains, the turning goes on.
    if (!fingerIds.empty())
        return;
    Watcher::Dispatch(MessageTypes::camerahandle, 0.f, 0.f);
    Watcher::Dispatch(MessageTypes::camerahandleTouch, false);
}
