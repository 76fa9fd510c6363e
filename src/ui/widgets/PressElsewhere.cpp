#include "ui/widgets/PressElsewhere.h"

#include "engine/input/Pointers.h"

DESCRIBE(PressElsewhere, Behaviour)

void PressElsewhere::PerFrame() {
    for (const auto& finger : engine::Pointers::Down())
        if (auto under = engine::Pointers::At(finger.position);
            finger.began && !(under && under->IsUnder(ThisNode())))
            return ThisNode().SetActive(false);
}
