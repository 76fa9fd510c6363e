// AboveKeyboard: while the on-screen keyboard would cover the field in which the user writes, or the button right below
// it, the canvas of that field stands higher. Pages that make room by themselves stay where they are.
#pragma once

#include "engine/scene/Node.h"

namespace engine {

class Canvas;

class AboveKeyboard {
public:
    // How much higher a canvas stands for that, in pixels.
    static float Lift(const Canvas& canvas);
    // The keyboard's top for a page that makes room by itself: where it would be if no canvas gave way. In pixels; 0 while
    // there is no keyboard. It stays while a finger is down: one that comes down on a button ends the writing, and the
    // button is to wait for it. A thumb that rests on the stick while one writes doesn't count.
    static float TopFor(const Node& page);

private:
    friend struct UiWorld;
    static void Step();
};

} // namespace engine
