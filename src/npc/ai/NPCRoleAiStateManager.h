// NPCRoleAiStateManager: makes the people of a room who walk by the server's clock, and hands them what others tell.
#pragma once

#include "core/Singleton.h"
#include "room/RoomService.h"

class NPCRoleAiStateController;
struct SavedComponent;
struct SharedBy;

class NPCRoleAiStateManager final : public Singleton<NPCRoleAiStateManager>, public RoomService {
    DESCRIBED(NPCRoleAiStateManager)

    static bool InitObject(const SavedComponent& saved);
    static void Share(); // says what they hear

    // None: there's no such one.
    Ref<NPCRoleAiStateController> Find(const std::string& onlyId) const;

    void RoomJoinOk(const Shared<Protos::RoomInfo>& room, bool isReconnect) override;
    void UserLevel(const std::string& userId) override;
    void SyncPush(const Protos::SyncPush& push) override;
    void RoomLevel() override;

private:
    void AddRoomJoinIng(const SavedComponent& saved);

    std::vector<Ref<NPCRoleAiStateController>> mNPCObjectObj;
    Map<std::string, Ref<NPCRoleAiStateController>> mNPCObjectDic;
    bool mIsCalibration = false; // others were in the room before the user
};
