/*
 * Finds the guide's helpers among the things placed in a room, and reports when the user comes
 * near a zone or leaves it. OnPlaced stores the helpers for others to read, while the zones enter
 * themselves in a shared list as long as they live. A shared flag, set by ExitAll, silences both
 * enter and exit contacts from then on.
 */
#include "tasks/guide/npcgift/NPCGuideSendGiftTrigger.h"

#include "components/framework/SceneElement.h"
#include "components/rules/TriggerEventComponent.h"
#include "core/events/MessageTypes.h"
#include "engine/physics/Collider.h"
#include "player/PlayerController.h"
#include "scene/document/ElementData.h"
#include "tasks/NewbieGuideController.h"

DESCRIBE(NPCGuideSendGiftTrigger, Behaviour, FIELDS(mUserId))

// -- Who is there ----------------------------------------------------------------------------------------------------

void NPCGuideSendGiftTrigger::OnPlaced(SceneElement& thing) {
    constexpr const char *Person = "3_8_1", *Pet = "3_3_10";
    const auto& entry = thing.elementData;
    if (!entry)
        return;
    // The three type ids joined, so "3", "8" and "1" give "3_8_1", a person.
    const std::string kind = std::string(entry->element_type_id) + "_" +
                             entry->element_sub_type_id + "_" + entry->element_third_type_id;
    auto guides = NewbieGuideController::GetInstance();
    if ((kind != Person && kind != Pet) || *mNPCObjUnused || !guides || !guides->mDataModel ||
        !guides->mDataModel->CheckIsGuide(GuideType::NewbieGuide))
        return;
    std::string key;
    // With several such components the key of the last one counts.
    for (const auto& settings : thing.ComDataTotal)
        if (auto event = settings.As<ObjComponentConfig::TriggerEventComponentData>())
            key = event->eventkey;
    if (kind == Person && key.contains("Npcguiderole"))
        *mNpcguiderole = &thing.ThisNode();
    if (kind == Pet && key.contains("Tulimo")) {
        *mNpcguideMox = &thing.ThisNode();
        *mNpcguideMoxPos = thing.ThisNode().Position();
    }
}

void NPCGuideSendGiftTrigger::ExitAll() {
    *mNPCObjUnused = true;
    // With the flag set OnTriggerExit stays silent, so the exits have to be sent from here.
    for (const auto& zone : *mNPCObjList)
        Watcher::Dispatch(MessageTypes::NPCGuideSendGiftExit, zone);
}
void NPCGuideSendGiftTrigger::ClearNPC() {
    // The list is emptied first because Destroyed erases from it, which would upset a loop running
    // over it.
    for (const auto& zone : std::exchange(*mNPCObjList, {}))
        Destroy(zone);
}

// -- A zone ----------------------------------------------------------------------------------------------------------

void NPCGuideSendGiftTrigger::Created() { mNPCObjList->emplace_back(&ThisNode()); }
void NPCGuideSendGiftTrigger::Destroyed() {
    std::erase(*mNPCObjList, Ref<Node>(&ThisNode()));
    Watcher::Dispatch(MessageTypes::NPCGuideSendGiftExit, Ref<Node>(&ThisNode()));
}

static bool IsUser(const Ref<engine::Collider>& other) {
    // Colliders on child nodes of the user's own player count as well; other players' don't.
    return other && OwnPlayer() && other->ThisNode().IsUnder(OwnPlayer()->ThisNode());
}

void NPCGuideSendGiftTrigger::OnTriggerEnter(const Ref<engine::Collider>& other) {
    if (!*mNPCObjUnused && IsUser(other))
        Watcher::Dispatch(MessageTypes::NPCGuideSendGiftEnter, Ref<Node>(&ThisNode()),
                          std::string(mUserId));
}
void NPCGuideSendGiftTrigger::OnTriggerExit(const Ref<engine::Collider>& other) {
    auto guides = NewbieGuideController::GetInstance();
    // While the guide answers yes for this step, walking away sends no exit and the button stays.
    if (!*mNPCObjUnused && IsUser(other) && !(guides && guides->NewGuideJumpScene("NpcSendGift")))
        Watcher::Dispatch(MessageTypes::NPCGuideSendGiftExit, Ref<Node>(&ThisNode()));
}
