// ChatPeople: who is in the room and what they may do there, as the chat panel's list and the plates over heads
// show it. It stands at the top of the panel.
//
//   if (auto person = panel->people->Find(userId))
#pragma once

#include "room/RoomService.h"
#include "ui/stack/HiddenPages.h"

class Ai;
class CommonChatPushList;
class CommonOnlineScrollList;
class CustomSceneInfo;
class MasterData;
enum class VoiceHouseTyple;
namespace Protos {
struct UserChat;
struct UserDataBase;
struct VoiceData;
} // namespace Protos
namespace engine {
class Label;
class Toggle;
} // namespace engine

class ChatPeople final : public Behaviour, public RoomService {
    DESCRIBED(ChatPeople)

    // -- They come and go ------------------------------------------------------------------------------------
    void RoomJoinOk(const Shared<Protos::RoomInfo>& room, bool isReconnect) override;
    void UserLevel(const std::string& userId) override { LeaveUser(userId); }
    void RoomLevel() override;
    static Protos::UserDataBase AsOfNow(Protos::UserDataBase told);
    void AddUserChat(const Protos::UserDataBase& profile);
    void AddUserChat(const Protos::VoiceData& voice);
    void OnSays(const Protos::UserChat& message); // to the room
    void LeaveUser(const std::string& userId);
    void SetSelfInfo(int role); // tells the room who the user is there

    // -- What they may do --------------------------------------------------------------------------------------
    Shared<CommonChatPushList> Find(const std::string& userId) const;
    void TakeSettings(const Shared<CustomSceneInfo>& room);
    void SetManager(const std::string& userId, bool isManager); // of the room
    void SetMuted(const std::string& userId, bool isMuted);
    bool Rules() const;        // the user does, as its owner or a helper
    int RetRoomLevel() const;  // the user's own role; -1 before the room was joined
    CustomSceneInfo& Decide(); // for changes: the room's settings, which now count as decided here
    bool IsOutdated() const;   // something was decided since the settings were asked for

    // -- Their list --------------------------------------------------------------------------------------------
    VoiceHouseTyple ListKind() const;
    void SetListKind(VoiceHouseTyple kind);
    void RefreshUser(); // shows it anew
    void ShowPeople(bool show);
    void TogglePeople();
    void ShowManagers();
    void MuteAll(bool on);
    void SetMutingAll(bool isAwaited); // the server hasn't answered
    void Invite();

    List<Shared<CommonChatPushList>> userDatas;
    // The room's settings: who owns it, who helps, who is muted.
    Shared<CustomSceneInfo> customScenes;
    Listeners<std::string> left;

protected:
    void Created() override;

private:
    Shared<CommonChatPushList> FindOrAdd(const std::string& userId);
    void OnComes(const std::string& userId);
    void OnStands(const Ref<Ai>& ai);
    void OnRenamed(const std::string& userId, const std::string& name);
    void OnProfile(const std::string& userId);
    void OnStanding(const bool& isOwn, const Shared<MasterData>&);

    Ref<Node> ChatList, btn_managers, upVoiceButton;
    Ref<CommonOnlineScrollList> list;
    Ref<engine::Label> personCount;
    Ref<engine::Toggle> muteAll; // for who rules the room
    double decided_ = -1;        // when Decide was called last
    HiddenPages controls_;
};
