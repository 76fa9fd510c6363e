// EmojiField: makes an input field one for messages: it grows with its lines, and takes 50 letters, of which an
// emoji, "<sprite=12>", is one.
//
//   /Field: {InputField: {lines: Submit}, EmojiField: , ...} // or EmojiField.anyLength: true
#pragma once

namespace engine {
class InputField;
}

class EmojiField final : public Behaviour {
    DESCRIBED(EmojiField)

    void Add(const std::string& emoji); // behind what is written

    static constexpr int Most = 50;
    static int Count(const std::string& text);
    static std::string Cut(const std::string& text, int most = Most);
    // As chats send it: other clients show emoji as large as they are sent.
    static std::string ToSend(const std::string& text);
    // Where the letter ends that begins here.
    static std::size_t Next(std::string_view text, std::size_t at);
    // Of the emoji's tag with which it begins; 0 when it begins with something else.
    static std::size_t EmojiLength(std::string_view text);

protected:
    void Created() override;
    void LateFrame() override;

private:
    void OnChanged(const std::string& text);

    bool anyLength = false;
    Ref<engine::InputField> field_;
    int lines_ = 1;
    float height_ = 0; // with one line
    double prompted_ = -1;
};
