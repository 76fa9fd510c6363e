// Slider: a number between two ends, set by dragging. Setting it from code tells the listeners too;
// SetValueSilently doesn't.
#pragma once

#include "engine/base/Callback.h"
#include "engine/controls/Control.h"
#include "engine/scene/Handler.h"

namespace engine {

ENUM(SliderWay, ToRight, ToLeft, Up, Down) // where the value grows

class Slider final : public Control {
    DESCRIBED(Slider)

    float Value() const { return value_; }
    void SetValue(float value);
    void SetValueSilently(float value);
    float Least() const { return least_; }
    float Most() const { return most_; }
    void SetRange(float least, float most);
    bool IsWhole() const { return whole_; }
    void SetWhole(bool whole); // whole numbers only

    float Part() const; // 0 to 1
    void SetPart(float part) { SetValue(least_ + (most_ - least_) * part); }

    Listeners<float> changed;

    void OnPointerDown(const PointerEvent& event) override;
    void OnBeginDrag(const PointerEvent&) override {} // no scroll view may have it
    void OnDrag(const PointerEvent& event) override;

protected:
    void Enabled() override;

private:
    void Set(float value, bool tell);
    void Show();
    void Follow(const PointerEvent& event);

    float value_ = 0, least_ = 0, most_ = 1;
    bool whole_ = false;
    SliderWay way_ = SliderWay::ToRight;
    Handler change_;
    Ref<Node> fill_; // the part of its parent up to the value
    Ref<Node> knob_; // stands at the value, in its parent
};

} // namespace engine
