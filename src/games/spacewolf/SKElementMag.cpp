/*
 * Collects the scene's nodes that the game needs, sorted by element id, and keeps them for others
 * to read. Init fills the fields once the scene stands; Reset(true) forgets them.
 */
#include "games/spacewolf/SKElementMag.h"

#include "components/framework/GameComponentManager.h"
#include "components/framework/SceneElement.h"
#include "components/framework/TriggerExtendComponent.h"
#include "games/spacewolf/SKmessages.h"
#include "scene/document/ElementData.h"

DESCRIBE(SKElementMag, Behaviour)

void SKElementMag::Created() {
    Singleton::Created();
    Watcher::On(SKmessages::SKRESETDATA, {this, &SKElementMag::Reset});
}

void SKElementMag::Init() {
    // Emptied first, so a repeated Init doesn't list a node twice.
    Reset(true);
    for (const auto& box : Node::FindBehaviours<TriggerExtendComponent>(Inactive::Include))
        box->SetEnabled(false); // the game has icons of its own
    auto things = Mox_HL::GameComponentManager::Instance();
    if (!things)
        return;
    for (const auto& element : things->m_elements()) {
        if (!element || !element->elementData)
            continue;
        Ref<Node> node = &element->ThisNode();
        if (element->elementData->Is("55"))
            jinggaiobjs.push_back(node);
        else if (element->elementData->Is("56"))
            baogaochair = node;
        else if (element->elementData->Is("60"))
            skdoor.push_back(node);
    }
    // The second NPC found is the one used; with fewer than two, npcroles stays null.
    auto people = SceneElement::WithComponent(ComponentClass::NpcBinderSave);
    if (people.size() >= 2)
        npcroles = &people[1]->ThisNode();
}

void SKElementMag::OpenSkDoor(bool isopen) {
    for (const auto& door : skdoor)
        if (door)
            door->SetActive(isopen);
}

void SKElementMag::Reset(bool isdestory) {
    // A reset within the same room keeps the nodes, as they are still standing.
    if (!isdestory)
        return;
    jinggaiobjs.clear();
    skdoor.clear();
    baogaochair = npcroles = nullptr;
}
