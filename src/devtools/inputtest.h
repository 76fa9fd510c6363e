// inputtest: opens the keyboard with its input field and keeps the field above it.
#pragma once

namespace engine {
class InputField;
}

class inputtest final : public Behaviour {
    DESCRIBED(inputtest)
    Ref<engine::InputField> input;

    void Enabled() override;
    void Disabled() override;
    void PerFrame() override;
};
