/*
 * Turns the pointer's place on a track into a value between two ends, and shows that value by the
 * anchors of the fill and the knob. Taps and drags come through Follow and SetPart to Set, which
 * rounds, limits, shows and tells a changed value. Below a ScrollView a press sets nothing until
 * it proves to be a tap or a drag, and a drag across the slider is passed on to that view.
 */
#include "engine/controls/Slider.h"

#include "engine/base/Type.h"
#include "engine/controls/ScrollView.h"
#include "engine/ui/Rectangle.h"

namespace engine {

DESCRIBE(Slider, Control, FIELDS(value_, least_, most_, whole_, way_, change_, fill_, knob_),
         METHODS(SetValue, SetValueSilently))

void Slider::Enabled() {
    Control::Enabled();
    Show();
}

float Slider::Part() const {
    // Equal ends would divide by zero. Reversed ends work: 4 between 10 and 0 is at 0.6.
    return most_ == least_ ? 0 : std::clamp((value_ - least_) / (most_ - least_), 0.0f, 1.0f);
}

void Slider::SetValue(float value) { Set(value, true); }
void Slider::SetValueSilently(float value) { Set(value, false); }

void Slider::SetRange(float least, float most) {
    least_ = least;
    most_ = most;
    Set(value_, true);
    // Set shows nothing when the value stays the same, yet its part may have changed: 5 is half of
    // 0 to 10, but a quarter of 0 to 20.
    Show();
}

void Slider::SetWhole(bool whole) {
    whole_ = whole;
    Set(value_, true);
}

void Slider::Set(float value, bool tell) {
    // The ends may be reversed, and std::clamp needs the lower one first.
    value = std::clamp(whole_ ? std::round(value) : value, std::min(least_, most_),
                       std::max(least_, most_));
    // Setting the same value again ends here, so a listener that does so starts no loop.
    if (value == value_)
        return;
    value_ = value;
    Show();
    if (tell)
        Tell(changed, change_, value);
}

void Slider::Show() {
    const bool across = IsAcross();
    bool back = way_ == SliderWay::ToLeft || way_ == SliderWay::Down;
    // ToLeft at a part of 0.25: the fill spans 0.75 to 1 and the knob stands at 0.75.
    float place = back ? 1 - Part() : Part();
    auto along = [&](float part, float other) {
        return across ? Vector2{part, other} : Vector2{other, part};
    };
    if (fill_)
        fill_->Rectangle().SetAnchors(along(back ? place : 0, 0), along(back ? 1 : place, 1));
    if (knob_) {
        Vector2 min = knob_->Rectangle().AnchorMin(), max = knob_->Rectangle().AnchorMax();
        knob_->Rectangle().SetAnchors(along(place, across ? min.y : min.x),
                                      along(place, across ? max.y : max.x));
    }
}

void Slider::OnPointerDown(const PointerEvent& event) {
    Control::OnPointerDown(event);
    waits_ = bool(ThisNode().GetAbove<ScrollView>()); // the finger may want to scroll that page
    if (!waits_)
        Follow(event);
}

void Slider::OnPointerUp(const PointerEvent& event) {
    Control::OnPointerUp(event);
    // Still waiting means that no drag began, so this was a tap.
    if (!std::exchange(waits_, false))
        return;
    PointerEvent tap = event;
    tap.position = event.pressPosition; // fingers tremble
    Follow(tap);
}

void Slider::OnBeginDrag(const PointerEvent& event) {
    waits_ = false;
    const Vector2 way = event.position - event.pressPosition;
    // The larger part of the movement decides: on a slider to the right, (30, 10) is its own and
    // (10, 30) is the page's.
    const bool isAlong = (std::abs(way.x) > std::abs(way.y)) == IsAcross();
    page_ = isAlong ? Ref<ScrollView>() : ThisNode().GetAbove<ScrollView>();
    if (page_)
        page_->OnBeginDrag(event);
}

void Slider::OnDrag(const PointerEvent& event) { page_ ? page_->OnDrag(event) : Follow(event); }

void Slider::OnEndDrag(const PointerEvent& event) {
    if (auto page = std::exchange(page_, {}))
        page->OnEndDrag(event);
}

void Slider::Follow(const PointerEvent& event) {
    if (!IsInteractable())
        return;
    const Node& track = knob_ && knob_->Parent() ? *knob_->Parent() : ThisNode();
    Rect area = track.Rectangle().Area();
    Vector2 point = event.PositionIn(track) - area.Low();
    const bool across = IsAcross();
    float part =
        across ? point.x / std::max(1.0f, area.width) : point.y / std::max(1.0f, area.height);
    part = std::clamp(part, 0.0f, 1.0f);
    SetPart(way_ == SliderWay::ToLeft || way_ == SliderWay::Down ? 1 - part : part);
}

} // namespace engine
