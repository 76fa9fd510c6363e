// Pointers: finds what lies under fingers and the mouse and tells it what they do, and brings keys
// to what has the focus. Tests use Touch.
//
// First comes the UI on the screen, then canvases that stand in the world, then colliders: the nearest
// solid one, or a trigger before it that handles pointers.
#pragma once

#include "engine/input/PointerEvent.h"

namespace engine {

class Pointers {
public:
    static void TakeEvents(); // the window's, at the start of a frame
    static void EndFrame();
    static void Handle(const InputEvent& event);

    // The topmost Visual that meets pointers at a pixel of the screen; none over the bare world.
    static Ref<Node> At(Vector2 pixel);
    // The same, or the collider there, if a PointerHandler on its node or above wants to know.
    static Ref<Node> AtWithWorld(Vector2 pixel);
    static std::vector<Ref<Node>> AllAt(Vector2 pixel); // and what lies behind it
    static bool IsOverUi(int pointer = InputEvent::Mouse);

    // The fingers that are down, in the order in which they came, wherever they are. The mouse with
    // its left button counts as one; the other buttons do nothing.
    struct Finger {
        int pointer;
        Vector2 position;
        bool began;   // in this frame
        Ref<Node> on; // what At gave where it came down
    };
    static std::vector<Finger> Down();
    // Those that were lifted in this frame.
    static const std::vector<Finger>& Lifted();
    static Vector2 Position(); // of the first finger, or where the mouse or the last finger was
    // The way in this frame of the first finger, or of the mouse, in the unit of the axes "Mouse X" and
    // "Mouse Y": 10 pixels on a screen whose shorter side has 1080. OnDrag may come several times in a
    // frame: there, it is ToAxes(event.delta).
    static Vector2 Axes();
    static Vector2 ToAxes(Vector2 pixels);
    static const std::vector<Key>& KeysDown(); // those that went down in this frame; see Keys.h

    // While off, nothing reaches the UI; what was pressed gets its OnPointerUp.
    static void SetEnabled(bool enabled);
    // What is pressed just now waits so many seconds for its long press; 0: there will be none.
    static void SetLongPressTime(int pointer, float seconds);
    static void ReleaseAll(); // as if the system had taken all pointers away
    // The node, with all below it, stands for something else by now: whoever had a finger on it meant what was there
    // before, so that finger clicks and long-presses nothing there, nor does the second of two quick taps.
    static void Forget(const Node& node);

    static constexpr float DragDistance = 15; // units of a screen 1080 wide, before a drag begins
    static constexpr float LongPressTime = 0.5f;
    static constexpr float DoubleClickTime = 0.3f;
};

} // namespace engine
