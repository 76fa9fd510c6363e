#include "ui/widgets/PressElsewhere.h"

#include "engine/input/Pointers.h"
#include "ui/stack/InFront.h"

DESCRIBE(PressElsewhere, Behaviour, METHODS(Hide))

// What a busy sign keeps away may have been meant for it, and a question's answer says nothing about it.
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
