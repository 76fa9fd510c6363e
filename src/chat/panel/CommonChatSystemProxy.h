// CommonChatSystemProxy: what those who rule a room ask the server for. Each tells the others in the room
// once the server has agreed, or as the ruler leaves.
#pragma once

#include "room/RoomService.h"
#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseProxy.h"

class CommonChatPushList;
class CustomSceneInfo;
class UntilThere;
namespace Protos {
struct UserInfo;
}

class CommonChatSystemProxy final : public brask::uikit::BaseProxy, public RoomService {
    DESCRIBED(CommonChatSystemProxy)

    using Person = Shared<CommonChatPushList>;

    static Ref<CommonChatSystemProxy> Get();

    static void GetUserInfo(const std::string& userid, const Callback<Json>& act,
                            const Callback<Json>& refused);
    static bool IsDeciding(const std::string& userId); // awaits an answer; "" is everybody
    void SetManager(const Person& person, const Callback<>& act);
    void UndoManager(const Person& person, const Callback<>& act);
    static void UndoManager(const List<std::string>& userIds, const Callback<>& act);
    void SetBlackList(const Person& person, const Callback<>& act); // sends away
    void SetAllPersonForbid(int type, const Callback<int>& act);    // 1: mutes
    void SetSingleUserForbid(const Person& person, int type, const Callback<int>& act);
    static void GetSettings(UntilThere& settings,
                            const Callback<Shared<CustomSceneInfo>>& act); // as they are now
    void SetRoomNameChange(const std::string& roomname, const Callback<>& act);
    static void SetSceneStar(const Callback<>& refused = {}); // likes the room's scene
    // Takes a loudspeaker out of the bag: false when there is none left. Whatever else the server has
    // against it goes to `refused`.
    static void UseBigTrumpet(const Callback<bool>& callback, const Callback<>& refused = {});

    // -- To the others in the room --------------------------------------------------------------------------
    static void TellRole(const std::string& userId, bool isManager);
    static bool IsManager(const Protos::UserInfo& told); // whether they are a manager from now on
    void SetAllForbid(bool isMuted);
    void SetOnerForbid(bool isMuted, const std::string& uid);
    void SetVoiceUpOrDown(const std::string& otherUserId, bool upOrDown, int voiceCommand);

protected:
    void RoomLevel() override;
};

// The feature's place for named values; it needs none.
class CommonChatSystemDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(CommonChatSystemDataModel)
};
