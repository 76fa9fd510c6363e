// Window: the desktop window and everything that comes in through it. Whatever its shape, it shows the
// whole screen of a phone in its middle; all pixels are those of that screen. Without a window (tests,
// servers, drawing off screen) the same calls work: events come from Inject(), the clipboard is kept
// here.
#pragma once

#include "engine/gfx/InputEvent.h"
#include "engine/math/Rect.h"

#include <string_view>
#include <vector>

namespace engine {

class Window {
public:
    // Listens to the system, between two frames: a phone that shows another app sleeps in here.
    static void Listen();
    // What came in since the last call, in order. Once a frame.
    static std::vector<InputEvent> TakeEvents();
    // As if the user had done it; `event` is among the next TakeEvents().
    static void Inject(InputEvent event);

    static void Close(); // as the user can: the client ends
    static bool WasClosed();
    static bool IsInBackground(); // the phone shows another app

    static std::string Clipboard();
    static void SetClipboard(std::string_view text);

    // Shows the keyboard or opens the input method beside the caret, given in pixels of the screen.
    // Call it again when the caret moves.
    static void StartTextInput(const Rect& caret);
    static void StopTextInput();
    static bool TakesText();
    static Rect Caret();

    // Of the screen, in pixels. In a window, whose size is the user's affair, it only turns, and a
    // window that doesn't fill the desktop turns with it. A Resize event follows.
    static void SetSize(int width, int height);

    // Whether this machine has a display to open a window on.
    static bool HasDisplay();
};

} // namespace engine
