/*
 * Holds three small behaviours around input fields: one rewrites emoji as escapes while the user
 * types, one logs the finished text, and one moves a field along with the keyboard.
 */
#include "devtools/InputDemos.h"

#include "engine/base/Text.h"
#include "engine/controls/InputField.h"
#include "engine/device/Device.h"
#include "engine/ui/Rectangle.h"

DESCRIBE(InputDemos, Behaviour, FIELDS(InputField))
DESCRIBE(InputButton, Behaviour)
DESCRIBE(InputFieldLayoutX, Behaviour, FIELDS(inputField))

void InputDemos::Created() { InputField->changed.Add({this, &InputDemos::OnEdit}); }

// Emoji outside the basic plane.
static bool IsWide(char32_t c) { return c > 0xFFFF; }

void InputDemos::OnEdit(const std::string& value) {
    std::string written;
    bool hasEmoji = false;
    // NextCharacter moves at past one character while start stays at its first byte, so letter is
    // that whole character.
    for (std::size_t at = 0, start = 0; at < value.size(); start = at) {
        bool isEmoji = IsWide(engine::NextCharacter(value, at));
        std::string letter = value.substr(start, at - start);
        written += isEmoji ? EmojiToUnicode(letter) : letter;
        hasEmoji |= isEmoji;
    }
    // The escapes are plain ASCII, so the new text holds no emoji, and hearing of this change
    // would not lead to another.
    if (hasEmoji)
        InputField->SetText("<size=24>" + written + "</size>");
}

static std::string HexByte(int byte) {
    constexpr std::string_view digits = "0123456789ABCDEF";
    return {digits[byte / 16], digits[byte % 16]};
}

std::string InputDemos::EmojiToUnicode(const std::string& emoji) {
    std::string escapes;
    // An emoji beyond the basic plane has two units, so it gives four escapes: D83D and DE00
    // become 3D, D8, 00, DE.
    for (char16_t unit : engine::ToUtf16(emoji))
        for (int byte : {unit & 0xFF, unit >> 8})
            escapes += "\\u00" + HexByte(byte);
    return escapes;
}

void InputButton::Created() {
    Get<engine::InputField>()->ended.Add({this, &InputButton::SubmitName});
}

void InputFieldLayoutX::FirstRun() { startpos = engine::Device::KeyboardHeight(); }

void InputFieldLayoutX::PerFrame() {
    constexpr int frames = 100;
    // Acts on every hundredth frame only.
    if (++d < frames)
        return;
    d = 0;
    // Measured from the height at the start: from 0 to 300 puts the field at y 300.
    inputField->ThisNode().Rectangle().SetAnchoredPosition(
        {0, engine::Device::KeyboardHeight() - startpos});
}
