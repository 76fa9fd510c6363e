// Progress: a bar that fills up. Its fill glides to a new value.
#pragma once

#include "engine/scene/Behaviour.h"
#include "engine/scene/Tween.h"

namespace engine {

class Progress final : public Behaviour {
    DESCRIBED(Progress)

    float Value() const { return value_; } // 0 to 1
    void SetValue(float value);
    void SetValueAtOnce(float value);

protected:
    void Enabled() override;

private:
    void Show(float value);

    float value_ = 0;
    float shown_ = 0;
    Tween glide_;
    Ref<Node> fill_; // as wide as the value's part of its parent
};

} // namespace engine
