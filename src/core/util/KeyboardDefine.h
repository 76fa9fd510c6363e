// KeyboardDefine: the keys that GameWorld::GetKeyDownCode looks for.
#pragma once

namespace brask {

ENUM(KeyCodeDefine, None = 0, Backspace = 8, Tab = 9, Clear = 12, Return = 13, Pause = 19,
     Escape = 27, Space = 32, Exclaim, DoubleQuote, Hash, Dollar, Ampersand = 38, Quote, LeftParen,
     RightParen, Asterisk, Plus, Comma, Minus, Period, Slash, Alpha0, Alpha1, Alpha2, Alpha3,
     Alpha4, Alpha5, Alpha6, Alpha7, Alpha8, Alpha9, Colon, Semicolon, Less, Equals, Greater,
     Question, At, LeftBracket = 91, Backslash, RightBracket, Caret, Underscore, BackQuote, A, B, C,
     D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z, Delete = 127,
     Keypad0 = 256, Keypad1, Keypad2, Keypad3, Keypad4, Keypad5, Keypad6, Keypad7, Keypad8, Keypad9,
     KeypadPeriod, KeypadDivide, KeypadMultiply, KeypadMinus, KeypadPlus, KeypadEnter, KeypadEquals,
     UpArrow, DownArrow, RightArrow, LeftArrow, Insert, Home, End, PageUp, PageDown, F1, F2, F3, F4,
     F5, F6, F7, F8, F9, F10, F11, F12, F13, F14, F15, Numlock = 300, CapsLock, ScrollLock,
     RightShift, LeftShift, RightControl, LeftControl, RightAlt, LeftAlt, RightCommand = 309,
     RightApple = 309, LeftCommand = 310, LeftApple = 310, LeftWindows, RightWindows, AltGr,
     Help = 315, Print, SysReq, Break, Menu, Mouse0 = 323, Mouse1, Mouse2)

class KeyboardDefine {
public:
    static const std::vector<KeyCodeDefine>& listKeyBoard() { return *mListKeyBoard; }
    static void Init(); // until then the list is empty and no key is found

    // The keys that went down in this frame, as far as the window tells them apart.
    static std::vector<KeyCodeDefine> WentDown();

private:
    static PerWorld<std::vector<KeyCodeDefine>> mListKeyBoard;
};

} // namespace brask
