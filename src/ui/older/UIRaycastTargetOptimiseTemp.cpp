/*
 * Runs once and empties the list afterwards; entries that are null are skipped.
 */
#include "ui/older/UIRaycastTargetOptimiseTemp.h"

DESCRIBE(UIRaycastTargetOptimiseTemp, Behaviour, FIELDS(list))

void UIRaycastTargetOptimiseTemp::FirstRun() {
    for (const auto& visual : std::exchange(list, {}))
        if (visual)
            visual->SetTakesPointer(false);
}
