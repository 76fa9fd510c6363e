// ColorListUI: a palette. It tells of each colour that is tapped until it is closed.
#pragma once

#include "ui/widgets/AddGroupBase.h"

namespace engine {
class Button;
class Toggle;
} // namespace engine

class ColorListUI final : public AnimatorEditor::AddGroupBase {
    DESCRIBED(ColorListUI)

    static Ref<ColorListUI> Instance() { return *instance_; }

    void Enter(const Callback<Colour>& callback);
    void Exit();
    static Colour httpColor(const std::string& cds); // "#FC4E12"

protected:
    void Created() override;

private:
    void Choose(int index);

    static inline PerWorld<Ref<ColorListUI>> instance_;
    Callback<Colour> callback;
    std::vector<Ref<engine::Toggle>> dots_;

    // From the template.
    Ref<engine::Button> m_close_but;
    Ref<Node> Dot; // the sample of them
};
