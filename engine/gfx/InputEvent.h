// InputEvent: something the user did at the window. Window::TakeEvents() gives those of a frame.
#pragma once

#include "engine/math/Vector.h"

#include <string>

namespace engine {

// clang-format off
enum class Key {
    None, Enter, Escape, Backspace, Delete, Tab, Space, Left, Right, Up, Down, Home, End, PageUp,
    PageDown, Shift, Control, Alt, Back,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12
};
// clang-format on

struct InputEvent {
    enum class Kind {
        PointerDown, // a finger or a button of the mouse
        PointerMove, // the mouse moves without a button too
        PointerUp,
        PointerCancel, // taken away by the system; not a tap
        Wheel,
        KeyDown,
        KeyUp,
        Text,        // typed or committed by the input method
        Composition, // what the input method shows for now; an empty text ends it
        Focus,       // of the whole window
        Blur,
        Resize, // also a turned device; Graphics::Width() is already the new one
        Quit
    };
    static constexpr int Mouse = 0; // fingers count from 1 and keep their number until they lift

    Kind kind = Kind::PointerMove;
    int pointer = Mouse;
    int button = 0;     // 0 left or a finger, 1 right, 2 middle
    Vector2 position{}; // in pixels of the screen, from its lower left corner
    Vector2 wheel{};    // notches; y above 0 shows what is further up
    Key key = Key::None;
    bool shift = false, control = false, alt = false;
    bool repeated = false; // KeyDown of a key that is held
    std::string text{};
    int selectionStart = 0, selectionLength = 0; // Composition: in characters of `text`
};

} // namespace engine
