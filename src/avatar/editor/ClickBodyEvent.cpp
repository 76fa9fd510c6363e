/*
 * Switches the tappable parts below an avatar on or off together. The search includes inactive
 * nodes, or parts once switched off would not be found again.
 */
#include "avatar/editor/ClickBodyEvent.h"

DESCRIBE(ClickBodyEvent, Behaviour, FIELDS(isFace, faceType, bodyType))

void ClickBodyEvent::SetActive(const Ref<Node>& avatar, bool isOn) {
    for (const auto& part : avatar->GetAllBelow<ClickBodyEvent>(Inactive::Include))
        part->ThisNode().SetActive(isOn);
}
