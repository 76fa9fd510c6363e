/*
 * Sets up card tables and reports taps on them. InitObject first binds the scripts' class to a
 * node that has no PokerComponent yet, then lets the framework do the rest; Play sends the table's
 * guid to the scripts.
 */
#include "games/scripted/PokerComponent.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "core/events/Watcher.h"
#include "util/ConstantUtils.h"

DESCRIBE(PokerComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(PokerSaveData, ComponentData)
}

// Without the game, the table has no icon either.
bool PokerComponent::InitObject(const SavedComponent& saved) {
    // The scripts must listen for "PokerTable" before a room's tables are set up, or those tables
    // are refused.
    if (!saved.box || !saved.icon || !Watcher::IsHeard("PokerTable"))
        return false;
    if (!saved.element->ThisNode().Get<PokerComponent>())
        ConstantUtils::ADDClassBinder(&saved.element->ThisNode(), "PokerComponent",
                                      "HotUpdateScripts");
    return PAEditorComponentExtension::InitObject<PokerComponent>(ComponentClass::PokerSave, saved);
}

void PokerComponent::Play() {
    EnterClickTriggerExit(); // the next tap asks again
    Watcher::Dispatch<std::string>("PokerTable", std::string(selement()->guid));
}
