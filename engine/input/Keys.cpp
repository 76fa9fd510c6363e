/*
 * Keeps a list of held keys from the events and answers questions about it. The focus is checked
 * only when asked, so the list stays right meanwhile, and a key still held counts again once the
 * focus is gone.
 */
#include "engine/input/Keys.h"

#include "engine/base/PerWorld.h"
#include "engine/input/Focus.h"
#include "engine/input/Pointers.h"

namespace engine {

static PerWorld<std::vector<Key>> held;

void Keys::Handle(const InputEvent& event) {
    using Kind = InputEvent::Kind;
    if (event.kind == Kind::Blur) // without the focus nobody tells when keys go up
        held->clear();
    // Removed before it is added, so a repeated KeyDown leaves no second entry that would outlast
    // KeyUp.
    if (event.kind == Kind::KeyDown || event.kind == Kind::KeyUp)
        std::erase(*held, event.key);
    if (event.kind == Kind::KeyDown && event.key != Key::None)
        held->push_back(event.key);
}

bool Keys::IsHeld(Key key) {
    return !Focus::Current() && std::find(held->begin(), held->end(), key) != held->end();
}

bool Keys::WentDown(Key key) {
    const auto& keys = Pointers::KeysDown();
    return !Focus::Current() && std::find(keys.begin(), keys.end(), key) != keys.end();
}

Vector2 Keys::Direction() {
    // Opposite keys cancel out, 1 - 1 = 0, and Right together with D still gives 1.
    auto way = [](Key less, Key lessToo, Key more, Key moreToo) {
        return float(IsHeld(more) || IsHeld(moreToo)) - float(IsHeld(less) || IsHeld(lessToo));
    };
    return {way(Key::Left, Key::A, Key::Right, Key::D), way(Key::Down, Key::S, Key::Up, Key::W)};
}

} // namespace engine
