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
    // Somebody else has written on the board of `callback`. Whoever hasn't changed anything yet goes on from there;
    // others are asked before their text replaces it.
    void OnOthersWrote(const std::string& text, const Callback<std::string>& callback);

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
    void AskToReplace();
    void OnReplace(bool isSure);
    void Publish();

    HiddenPages room_; // it shows behind the page, without its buttons
    Ref<engine::InputField> m_content_input;
    std::string before_;
    std::string unseen_;    // what others wrote since, unless the user began with it
    bool isAsking_ = false; // whether to replace that
    bool isOpen_ = false;   // several fingers may tap in one frame
    Callback<std::string> callback;
};
