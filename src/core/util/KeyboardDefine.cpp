/*
 * Translates the engine's keys into KeyCodeDefine and gathers those pressed in this frame. Init()
 * fills the list of known codes from the names of the enum, while WentDown() asks Pointers for
 * keys and the mouse and works without that list.
 */
#include "core/util/KeyboardDefine.h"

#include "engine/input/Pointers.h"

namespace brask {

using Code = KeyCodeDefine;
using engine::Key;
using engine::Pointers;

PerWorld<std::vector<KeyCodeDefine>> KeyboardDefine::mListKeyBoard;

// Adds without clearing, so a second call would list every code twice.
void KeyboardDefine::Init() {
    for (const auto& [code, name] : NamesOf(Code{}).Values())
        mListKeyBoard->push_back(Code(code));
}

static Code CodeOf(Key key) {
    struct Run {
        Key first, last;
        Code code;
    };
    // Each run maps a row of keys to a row of codes, so both enums must have the same order within
    // it. Shift, Control and Alt come without a side and count as the left ones.
    static constexpr Run runs[] = {
        {Key::A, Key::Z, Code::A},
        {Key::Digit0, Key::Digit9, Code::Alpha0},
        {Key::F1, Key::F12, Code::F1},
        {Key::Enter, Key::Enter, Code::Return},
        {Key::Escape, Key::Escape, Code::Escape},
        {Key::Back, Key::Back, Code::Escape}, // as phones tell their button
        {Key::Backspace, Key::Backspace, Code::Backspace},
        {Key::Delete, Key::Delete, Code::Delete},
        {Key::Tab, Key::Tab, Code::Tab},
        {Key::Space, Key::Space, Code::Space},
        {Key::Left, Key::Left, Code::LeftArrow},
        {Key::Right, Key::Right, Code::RightArrow},
        {Key::Up, Key::Up, Code::UpArrow},
        {Key::Down, Key::Down, Code::DownArrow},
        {Key::Home, Key::PageDown, Code::Home},
        {Key::Shift, Key::Shift, Code::LeftShift},
        {Key::Control, Key::Control, Code::LeftControl},
        {Key::Alt, Key::Alt, Code::LeftAlt},
    };
    // The distance from the run's first key is added to its first code: C is two after A, so 97 +
    // 2 gives 99, which is Code::C.
    for (const Run& run : runs)
        if (key >= run.first && key <= run.last)
            return Code(int(run.code) + int(key) - int(run.first));
    return Code::None;
}

std::vector<KeyCodeDefine> KeyboardDefine::WentDown() {
    std::vector<Code> codes;
    for (Key key : Pointers::KeysDown())
        if (Code code = CodeOf(key); code != Code::None)
            codes.push_back(code);
    // Only a mouse press that began in this frame counts; touches give no code.
    for (const Pointers::Finger& finger : Pointers::Down())
        if (finger.began && finger.pointer == engine::InputEvent::Mouse)
            codes.push_back(Code::Mouse0);
    return codes;
}

} // namespace brask
