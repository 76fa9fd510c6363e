// TMPTextInput: a label of a template that no page translates: it shows the translation of `data`.
#pragma once

namespace engine {
class Label;
}

class TMPTextInput final : public Behaviour {
    DESCRIBED(TMPTextInput)

    void Created() override;

private:
    Ref<engine::Label> text;
    std::string data;
};
