/*
 * Translates SDL's key codes into the engine's keys, by ranges where both sides count on evenly
 * and one by one elsewhere.
 */
#include "engine/gfx/SdlKeys.h"

#include <SDL2/SDL_keycode.h>

namespace engine {

Key KeyOfSdl(int keycode) {
    // Keeps the distance from the start of the range: SDLK_c is 2 after SDLK_a and becomes the key
    // 2 after Key::A. The letters, digits and F keys in Key must therefore stay in unbroken order.
    auto from = [&](Key first, int start) { return Key(int(first) + keycode - start); };
    if (keycode >= SDLK_a && keycode <= SDLK_z)
        return from(Key::A, SDLK_a);
    if (keycode >= SDLK_0 && keycode <= SDLK_9)
        return from(Key::Digit0, SDLK_0);
    if (keycode >= SDLK_F1 && keycode <= SDLK_F12)
        return from(Key::F1, SDLK_F1);
    switch (keycode) {
    case SDLK_RETURN:
    case SDLK_KP_ENTER: return Key::Enter;
    case SDLK_ESCAPE: return Key::Escape;
    case SDLK_BACKSPACE: return Key::Backspace;
    case SDLK_DELETE: return Key::Delete;
    case SDLK_TAB: return Key::Tab;
    case SDLK_SPACE: return Key::Space;
    case SDLK_LEFT: return Key::Left;
    case SDLK_RIGHT: return Key::Right;
    case SDLK_UP: return Key::Up;
    case SDLK_DOWN: return Key::Down;
    case SDLK_HOME: return Key::Home;
    case SDLK_END: return Key::End;
    case SDLK_PAGEUP: return Key::PageUp;
    case SDLK_PAGEDOWN: return Key::PageDown;
    // Left and right give the same key, so callers can't tell them apart.
    case SDLK_LSHIFT:
    case SDLK_RSHIFT: return Key::Shift;
    case SDLK_LCTRL:
    case SDLK_RCTRL: return Key::Control;
    case SDLK_LALT:
    case SDLK_RALT: return Key::Alt;
    case SDLK_AC_BACK: return Key::Back;
    // Also where keys of the number pad end up, except its Enter.
    default: return Key::None;
    }
}

} // namespace engine
