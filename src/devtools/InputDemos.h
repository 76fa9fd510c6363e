// InputDemos: shows how system emoji are written as escapes, and InputButton how to hear what was typed.
#pragma once

namespace engine {
class InputField;
}

class InputDemos final : public Behaviour {
    DESCRIBED(InputDemos)

    void Created() override;
    void OnEdit(const std::string& value);
    // "\u003D\u00D8\u0000\u00DE": the bytes of its UTF-16 form, low byte first.
    static std::string EmojiToUnicode(const std::string& emoji);

private:
    Ref<engine::InputField> InputField;
};

// Writes what was typed into the log.
class InputButton final : public Behaviour {
    DESCRIBED(InputButton)

    void Created() override;
    void SubmitName(const std::string& text) { Log::Info(text); }
};

// Keeps a field above the keyboard. It looks only now and then.
class InputFieldLayoutX final : public Behaviour {
    DESCRIBED(InputFieldLayoutX)

    void FirstRun() override;
    void PerFrame() override;

private:
    Ref<engine::InputField> inputField;
    float startpos = 0;
    int d = 0;
};
