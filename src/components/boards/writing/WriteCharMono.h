// WriteCharMono: the input on the page for the text of a board. What may not be shown to others stays with its
// writer, who is told so.
#pragma once

#include "room/Whereabouts.h"
#include "ui/stack/HiddenPages.h"

namespace engine {
class InputField;
} // namespace engine

class WriteCharMono final : public Behaviour, public Whereabouts {
    DESCRIBED(WriteCharMono)

    static Ref<Whereabouts> Touched(); // the open page, if its text is another one by now

    void SetData(const std::string& text, float fontSize, const Callback<std::string>& callback);

    void ClearContent();
    void Issue(); // everybody shall read it
    void OnClose();
    void OnTyped();

    void Ask(const Callback<>& agreed) override; // a team may take along somebody who is writing
    void Leave(const Callback<>& left) override;
    bool IsPlace() const override { return false; }

protected:
    void Enabled() override;
    void Disabled() override;

private:
    void Close();
    void OnAnswer(bool isSure);

    HiddenPages room_; // it shows behind the page, without its buttons
    Ref<engine::InputField> m_content_input;
    std::string before_;
    bool isOpen_ = false; // several fingers may tap in one frame
    Callback<std::string> callback;
};
