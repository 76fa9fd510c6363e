// Keys: which keys of a keyboard are held, or went down in this frame. While something has the focus they belong to it,
// and none is. Pointers::KeysDown() has them all the same.
//
//   if (Keys::IsHeld(Key::E)) Lean();
//   Vector2 walk = Keys::Direction();
#pragma once

#include "engine/gfx/InputEvent.h"

namespace engine {

class Keys {
public:
    static bool IsHeld(Key key);
    static bool WentDown(Key key);
    // Where the arrows or A, D, S and W point: x to the right, y forward, each -1, 0 or 1.
    static Vector2 Direction();

    static void Handle(const InputEvent& event); // Pointers does it
};

} // namespace engine
