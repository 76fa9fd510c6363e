/*
 * Enters its node with FreeParts as a button unless isEmpty, then each frame sets alpha and
 * pointer blocking together, so an unseen button takes no taps.
 */
#include "components/icons/MakesRoom.h"

#include "components/icons/FreeParts.h"
#include "engine/ui/CanvasGroup.h"

DESCRIBE(MakesRoom, Behaviour, FIELDS(isEmpty))

void MakesRoom::Created() {
    if (!isEmpty)
        FreeParts::AddButton(&ThisNode());
}

void MakesRoom::LateFrame() {
    const bool isFree = !FreeParts::TouchButton(ThisNode());
    auto group = ThisNode().GetOrAdd<engine::CanvasGroup>();
    group->SetAlpha(isFree ? 1 : 0);
    group->SetBlocksPointers(isFree);
}
