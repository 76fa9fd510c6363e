// Slider: a number between two ends, set by a tap or by dragging. Setting it from code tells the listeners
// too; SetValueSilently doesn't. In a page that scrolls, a drag across its way is the page's.
#pragma once

#include "engine/base/Callback.h"
#include "engine/controls/Control.h"
#include "engine/scene/Handler.h"

namespace engine {

ENUM(SliderWay, ToRight, ToLeft, Up, Down) // where the value grows

class ScrollView;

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
    void OnPointerUp(const PointerEvent& event) override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;

protected:
    void Enabled() override;

private:
    void Set(float value, bool tell);
    void Show();
    bool IsAcross() const { return way_ == SliderWay::ToRight || way_ == SliderWay::ToLeft; }
    void Follow(const PointerEvent& event);

    float value_ = 0, least_ = 0, most_ = 1;
    bool whole_ = false;
    SliderWay way_ = SliderWay::ToRight;
    Handler change_;
    Ref<Node> fill_;       // the part of its parent up to the value
    Ref<Node> knob_;       // stands at the value, in its parent
    Ref<ScrollView> page_; // which the finger scrolls
    bool waits_ = false;   // until the finger moves or is lifted
};

} // namespace engine
