/*
 * Keeps a value from 0 to 1 and shows it as the right anchor of a fill node. SetValue glides there
 * from what is shown, SetValueAtOnce jumps, and both draw through Show.
 */
#include "engine/controls/Progress.h"

#include "engine/base/Type.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Theme.h"

namespace engine {

DESCRIBE(Progress, Behaviour, FIELDS(value_, fill_), METHODS(SetValue, SetValueAtOnce))

void Progress::Enabled() { SetValueAtOnce(value_); }

void Progress::SetValue(float value) {
    value = std::clamp(value, 0.0f, 1.0f);
    if (value == value_)
        return;
    value_ = value;
    if (!IsRunning() || glide_.IsRunning()) // a glide under way goes to the new value by itself
        return;
    glide_ = StartTween(this, Theme::Current().times["quick"], [this, from = shown_](float t) {
                 Show(Mix(from, value_, t));
             }).SetRealTime();
}

void Progress::SetValueAtOnce(float value) {
    // A glide left running would overwrite the value shown below at its next step.
    glide_.Kill();
    value_ = std::clamp(value, 0.0f, 1.0f);
    Show(value_);
}

void Progress::Show(float value) {
    shown_ = value;
    if (!fill_)
        return;
    fill_->SetActive(value > 0);
    fill_->Rectangle().SetAnchors({0, 0}, {value, 1});
}

} // namespace engine
