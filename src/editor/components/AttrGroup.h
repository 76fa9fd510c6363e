// AttrGroup: a box with a head that folds it, a switch, and rows for the settings of one component.
#pragma once

namespace engine {
class Button;
class Label;
class Toggle;
} // namespace engine

class AttrGroup final : public Behaviour {
    DESCRIBED(AttrGroup)

    void Init(const std::string& tip, bool showTgl); // anew, with that name
    void Clear();

    Ref<engine::Toggle> enableTgl;
    Ref<Node> content; // of the rows

protected:
    void Created() override;

private:
    Ref<engine::Button> topClick;
    Ref<Node> flod; // the arrow
    Ref<engine::Label> tip;
    bool isOpen = false;
};
