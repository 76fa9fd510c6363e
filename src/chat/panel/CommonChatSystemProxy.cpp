#include "chat/panel/CommonChatSystemProxy.h"

#include "chat/panel/CommonChatPushList.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemView.h"
#include "config/account/MainAccountData.h"
#include "engine/base/Text.h"
#include "proto/clients.pb.h"
#include "room/RoomData.h"
#include "room/RoomSync.h"
#include "scene/CustomSceneInfo.h"
#include "server/NetworkController.h"
#include "server/calls/SharedCall.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(CommonChatSystemProxy, brask::uikit::BaseProxy)
DESCRIBE(CommonChatSystemDataModel, brask::uikit::BaseModel)

static std::string RoomId() {
    auto room = RoomSync::GetInstance()->GetRoomData();
    return room ? std::string(room->room_id) : "";
}
static Ref<CommonChatSystemView> Panel() {
    return CommonChatSystemController::GetInstance()->commonChatSystemView;
}

// What is refused is told by whoever sends the requests.
static void Ask(const std::string& path, SharedCall::Form form, const std::function<void()>& done) {
    form.emplace("room_id", RoomId());
    SharedCall::Ask(path, form, Callback<Json>([done](const Json&) { done(); }),
                    &SharedCall::Ignore, Asking::Quiet);
}

void CommonChatSystemProxy::GetUserInfo(const std::string& userid, const Callback<Json>& act) {
    SharedCall::Ask(PROTOCOLS::user_userInfo, {{"uid", userid}}, act, &SharedCall::Ignore,
                    Asking::Quiet);
}

// -- Who rules with the owner -------------------------------------------------------------------------------

void CommonChatSystemProxy::SetManager(const Person& person, const Callback<>& act) {
    Ask("room/roomManagerSet", {{"uid", person->userid}}, [=] {
        if (auto panel = Panel())
            panel->SetManager(person->userid, true);
        act();
    });
}
void CommonChatSystemProxy::UndoManager(const Person& person, const Callback<>& act) {
    UndoManager(person->userid, {person->userid}, act);
}
void CommonChatSystemProxy::UndoManager(const std::string& uids, const List<std::string>& list,
                                        const Callback<>& act) {
    Ask("room/roomManagerDelete", {{"uid", uids}}, [=] {
        if (auto panel = Panel())
            for (const std::string& uid : list)
                panel->SetManager(uid, false);
        act();
    });
}

// -- Who may stay and talk ----------------------------------------------------------------------------------

void CommonChatSystemProxy::SetBlackList(const Person& person, const Callback<>& act) {
    constexpr int Minutes = 10;
    Ask("room/roomBlackerSet", {{"uid", person->userid}}, [=] {
        if (auto panel = Panel())
            panel->SetManager(person->userid, false);
        act();
        Protos::UserBlackSync kick;
        kick.UserName = person->userid;
        kick.TimeSpan = Minutes;
        NetworkController::GetInstance()->SyncPushBlackSet(kick);
    });
}

void CommonChatSystemProxy::SetAllPersonForbid(int type, const Callback<int>& act) {
    Ask("room/roomForbidSpeakAll", {{"type", type}}, [=, this] {
        SetAllForbid(type == 1);
        act(type);
    });
}

void CommonChatSystemProxy::SetSingleUserForbid(const Person& person, int type,
                                                const Callback<int>& act) {
    Ask("room/roomForbidSpeakOne", {{"type", type}, {"uid", person->userid}}, [=, this] {
        SetOnerForbid(type == 1, person->userid);
        UniversalHnit::Show(2, type == 1 ? "已将对方禁言" : "已将对方解禁");
        act(type);
    });
}

void CommonChatSystemProxy::SetRoomNameChange(const std::string& roomname, const Callback<>& act) {
    Ask("room/roomNameChange", {{"room_name", roomname}}, [=] { act(); });
}

// -- Other things ---------------------------------------------------------------------------------------------

void CommonChatSystemProxy::SetSceneStar() {
    SharedCall::Ask(PROTOCOLS::sceneStar,
                    {{"scene_id", RoomSync::GetInstance()->tempsceneid}, {"type", 1}},
                    &SharedCall::Ignore, &SharedCall::Ignore, Asking::Quiet);
}

void CommonChatSystemProxy::UseBigTrumpet(const Callback<bool>& callback) {
    constexpr const char* NoneLeft = "110143";
    SharedCall::Ask(PROTOCOLS::bagUse, {{"bag_type", "28"}, {"use_num", "1"}},
                    Callback<Json>([=](const Json&) { callback(true); }),
                    Callback<Json>([=](const Json& reply) {
                        if (reply["code"].AsText() == NoneLeft)
                            callback(false);
                    }));
}

// -- To the others in the room --------------------------------------------------------------------------------

void CommonChatSystemProxy::SetAllForbid(bool isMuted) {
    Protos::VoiceStop message;
    message.State = isMuted;
    NetworkController::GetInstance()->SyncPushAllForbid(message);
}
void CommonChatSystemProxy::SetOnerForbid(bool isMuted, const std::string& uid) {
    Protos::ToUserStopMic message;
    message.Userid = uid;
    message.Status = isMuted;
    NetworkController::GetInstance()->SyncPushOnerForbid(message);
}
void CommonChatSystemProxy::SetVoiceUpOrDown(const std::string& otherUserId, bool upOrDown,
                                             int voiceCommand) {
    const auto& user = *MainAccountData::Instance()->userBase;
    Protos::VoiceUpOrDown message;
    message.UserId = std::string(user.user_id);
    message.UserName = std::string(user.nickname);
    message.OtheruserId = otherUserId;
    message.UpOrDown = upOrDown;
    message.VoiceCommand = voiceCommand;
    NetworkController::GetInstance()->SyncPushVoiceUpOrDownSet(message);
}
