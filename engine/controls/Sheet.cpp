/*
 * Moves the box down with one finger and, when that finger lifts, glides it back to its place or
 * out by its own height, then tells the listeners. Every movement goes through MoveTo, which keeps
 * down_ in step with the anchored position.
 */
#include "engine/controls/Sheet.h"

#include "engine/base/Type.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Theme.h"

namespace engine {

DESCRIBE(Sheet, Behaviour, FIELDS(close_))

constexpr float LeavesAt = 0.3f; // of its height
constexpr float Fast = 1500;     // units a second

void Sheet::Enabled() { // it may have left while it was dragged down
    finger_.reset();
    MoveTo(0);
}

void Sheet::MoveTo(float down) {
    auto& rectangle = ThisNode().Rectangle();
    Vector2 position = rectangle.AnchoredPosition();
    // Only the difference is applied: from 30 to 50 units down, y falls by 20.
    rectangle.SetAnchoredPosition({position.x, position.y + down_ - down});
    down_ = down;
}

void Sheet::OnBeginDrag(const PointerEvent& event) {
    if (finger_)
        return;
    finger_ = event.pointer;
    KillTweens(this);
    speed_ = 0;
}

void Sheet::OnDrag(const PointerEvent& event) {
    if (finger_ != event.pointer)
        return;
    float by = -event.DeltaIn(ThisNode()).y;
    // Each move counts for 0.4, so one jerk doesn't decide: from rest, 20 units in 0.01 seconds
    // give 800.
    speed_ = Mix(speed_, by / std::max(0.001f, Clock::RealFrameTime()), 0.4f);
    MoveTo(std::max(0.0f, down_ + by));
}

void Sheet::OnEndDrag(const PointerEvent& event) {
    if (finger_ != event.pointer)
        return;
    finger_.reset();
    float height = ThisNode().Rectangle().Height();
    // A fast flick upwards keeps even a sheet that is far down. At a height of 400, a slow release
    // leaves beyond 120.
    bool leaves = speed_ > Fast || (down_ > height * LeavesAt && speed_ > -Fast);
    auto tween = StartTween(
        this, Theme::Current().times["normal"],
        [this, from = down_, to = leaves ? height : 0](float t) { MoveTo(Mix(from, to, t)); });
    tween.SetEase(Ease::OutCubic).SetRealTime();
    if (leaves)
        tween.OnComplete({this, [this] {
                              // A listener may destroy the sheet, so close_ is touched only if it
                              // is still there.
                              Ref<Sheet> self(this);
                              closed();
                              if (self)
                                  close_();
                          }});
}

} // namespace engine
