// DropDown: shows one of several options and opens a list of them to choose another.
#pragma once

#include "engine/base/Callback.h"
#include "engine/base/List.h"
#include "engine/controls/Control.h"
#include "engine/scene/Handler.h"

namespace engine {

class Label;

class DropDown final : public Control {
    DESCRIBED(DropDown)

    const List<std::string>& Options() const { return options_; }
    void SetOptions(const List<std::string>& options);

    int Value() const { return value_; } // the number of the option that is chosen
    void SetValue(int value);
    void SetValueSilently(int value);
    std::string Chosen() const; // its text

    bool IsOpen() const { return open_; }
    void Open();
    void Close();

    Listeners<int> changed;

    void OnPointerClick(const PointerEvent& event) override;
    void OnSelect() override {}
    void OnDeselect() override { Close(); } // a press elsewhere
    void OnKey(const InputEvent& event) override;

protected:
    void Created() override;
    void Disabled() override;

private:
    void Set(int value, bool tell);
    void Show();
    void PlaceList();

    List<std::string> options_;
    int value_ = 0;
    Handler change_;
    Ref<Label> text_; // of the chosen option
    Ref<Node> list_;  // a ScrollView, switched off while it is closed
    Ref<Node> row_;   // the template of the list's rows: with a toggle and a label
    std::vector<Ref<Node>> rows_;
    bool open_ = false;
};

} // namespace engine
