/*
 * Turns saved settings into walking people and passes the room's traffic on to them by their
 * onlyId. InitObject makes each one; records arrive through SyncPush and the texts of other
 * clients through Hear, and both look the person up with Find. Joining decides whether the people
 * ask others for their start, and leaving the room clears everything away. Share has to run before
 * any text can be heard.
 */
#include "npc/ai/NPCRoleAiStateManager.h"

#include "components/framework/SceneElement.h"
#include "components/framework/TypedComponent.h"
#include "engine/physics/SphereCollider.h"
#include "npc/ai/NPCRoleAiStateController.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "room/SharedKeys.h"

DESCRIBE(NPCRoleAiStateManager, Singleton<NPCRoleAiStateManager>)

bool NPCRoleAiStateManager::InitObject(const SavedComponent& saved) {
    // False: the record is of another kind, and nothing was made.
    if (!saved.record.As<NPCRoleAiStateController::Settings>())
        return false;
    GetInstance()->AddRoomJoinIng(saved);
    return true;
}

void NPCRoleAiStateManager::AddRoomJoinIng(const SavedComponent& saved) {
    auto settings = saved.record.As<NPCRoleAiStateController::Settings>();
    std::string name = "NPCRoleAiState_" + saved.element->guid;
    Ref<Node> npc = &saved.element->ThisNode();
    // A child of the person, so it keeps its offset as they walk and turn. The carrier below
    // stands on its own, and the controller moves it to this node in each frame.
    auto follow = Create<Node>(name, npc);
    follow->SetLocalPosition(settings->LocalPosition);
    auto carrier = Create<Node>(name);
    carrier->SetPosition(follow->Position());
    auto meets = carrier->Add<engine::SphereCollider>();
    meets->SetRadius(settings->mRadius);
    meets->SetTrigger(true);
    auto controller = carrier->Add<NPCRoleAiStateController>();
    controller->InitCont(settings, npc, follow);
    // For those made after the user joined; RoomJoinOk reaches the ones that were there before.
    controller->SetCalibration(mIsCalibration);
    mNPCObjectObj.push_back(controller);
    // If two share an onlyId, messages reach the later one; the list above still has both, for
    // clearing up.
    mNPCObjectDic[settings->onlyId] = controller;
}

Ref<NPCRoleAiStateController> NPCRoleAiStateManager::Find(const std::string& onlyId) const {
    const auto* found = mNPCObjectDic.Get(onlyId);
    return found ? *found : nullptr;
}

// -- The room --------------------------------------------------------------------------------------------------------

void NPCRoleAiStateManager::RoomJoinOk(const Shared<Protos::RoomInfo>& room, bool) {
    // With one user there is nobody to ask; from two on somebody may know a later start.
    mIsCalibration = room->Users.size() > 1;
    for (const auto& npc : mNPCObjectObj)
        if (npc)
            npc->SetCalibration(mIsCalibration);
}

void NPCRoleAiStateManager::UserLevel(const std::string&) {
    for (const auto& npc : mNPCObjectObj)
        if (npc)
            npc->LetGoOfWhoLeft();
}

void NPCRoleAiStateManager::RoomLevel() {
    mIsCalibration = false;
    // The list is emptied before anything is destroyed. Only the carrier goes, with its sphere and
    // controller; the person belongs to the scene.
    for (const auto& npc : std::exchange(mNPCObjectObj, {}))
        if (npc)
            Destroy(&npc->ThisNode());
    mNPCObjectDic.clear();
}

void NPCRoleAiStateManager::SyncPush(const Protos::SyncPush& push) {
    if (mNPCObjectDic.empty() || !push.UserState)
        return;
    // The values hold other keys as well, such as the texts that Hear gets. What names no person
    // or can't be read is passed over.
    for (const auto& [key, value] : push.UserState->Values)
        if (auto npc = Find(key))
            if (auto record = Protos::SyncVehicle::Parse(value))
                npc->SetSyncPosition(*record);
}

// -- What others tell: "onlyId|..." ----------------------------------------------------------------------------------

using Parts = std::vector<std::string>;

// Count and Tell are template arguments, so that each message gets a plain function of its own.
// The exact count lets Tell read its parts without looking: three for "id|user|clip", two for
// "id|start".
template <std::size_t Count, void (*Tell)(NPCRoleAiStateController&, const Parts&)>
static void Hear(const std::string& text, const SharedBy& by) {
    auto parts = engine::Split(text, "|");
    if (by.IsOver() || parts.size() != Count)
        return;
    if (auto npc = NPCRoleAiStateManager::GetInstance()->Find(parts[0]))
        Tell(*npc, parts);
}

static void Trigger(NPCRoleAiStateController& npc, const Parts& parts) {
    npc.NPCRoleAiState_TriggerPlayer(parts[1], parts[2]);
}
static void Request(NPCRoleAiStateController& npc, const Parts& parts) {
    npc.NPCRoleAiState_CalibrationRequest(parts[1]);
}
static void Push(NPCRoleAiStateController& npc, const Parts& parts) {
    npc.NPCRoleAiState_CalibrationPush(parts[1], parts[2]);
}

void NPCRoleAiStateManager::Share() {
    SharedKeys::HearText("NPCRoleAiState_TriggerPlayer", &Hear<3, &Trigger>);
    SharedKeys::HearText("NPCRoleAiState_CalibrationRequest", &Hear<2, &Request>);
    SharedKeys::HearText("NPCRoleAiState_CalibrationPush", &Hear<3, &Push>);
    Register([]() -> Ref<RoomService> { return GetInstance(); });
}
