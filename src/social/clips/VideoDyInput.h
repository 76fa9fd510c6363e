// VideoDyInput: the bar at the foot of a sheet in which one writes what one thinks of a film or a post, above the
// keyboard or the emoji.
#pragma once

class DTEmojiSelectList;
namespace engine {
class Button;
class InputField;
} // namespace engine

class VideoDyInput final : public Behaviour {
    DESCRIBED(VideoDyInput)

    Callback<std::string> send;         // whoever has it says then which of these came of it
    void Sent(const std::string& text); // the text was sent; what was written since stays
    void Refused();
    void WriteAbout(const std::string& about); // for its Draft

    void BiaoQingClick(); // the emoji in place of the keyboard, or the other way round
    void FaSongClick();
    void InputMask(); // ends the writing; the text stays

protected:
    void Created() override;

private:
    void OnValueChanged(const std::string& text);
    void OnSelect();
    void setInput(bool writes);
    void setBiaoQing(bool shows);

    // From the template.
    Ref<engine::InputField> inputField;
    Ref<engine::Button> fasongObj;
    Ref<DTEmojiSelectList> dTEmojiSelectList;
    Ref<Node> inpumaskObj; // over the comments while one writes
};
