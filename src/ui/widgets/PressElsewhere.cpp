#include "ui/widgets/PressElsewhere.h"

#include "engine/input/Pointers.h"
#include "ui/stack/InFront.h"

DESCRIBE(PressElsewhere, Behaviour, METHODS(Hide))

// Taps on a busy sign or on a question don't count: they may have been meant for the node, or say nothing about it.
bool PressElsewhere::Happens(const Node& node) {
    return std::ranges::any_of(engine::Pointers::Down(), [&](const auto& finger) {
        return finger.began && !(finger.on && (finger.on->IsUnder(node) || IsInFront(*finger.on)));
    });
}

void PressElsewhere::PerFrame() {
    if (Happens(ThisNode()))
        Hide();
}
void PressElsewhere::Hide() { ThisNode().SetActive(false); }
