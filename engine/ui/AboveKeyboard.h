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
    // For a page that makes room by itself: how much of it, from its foot on, the keyboard would cover if no canvas gave
    // way. It stays while a finger is down: one that comes down on a button ends the writing, and the button is to wait for
    // it. A thumb that rests on the stick while one writes doesn't count.
    static float Over(const Node& page);

private:
    friend struct UiWorld;
    static void Step();
};

} // namespace engine
