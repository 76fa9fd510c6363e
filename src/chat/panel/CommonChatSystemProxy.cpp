#include "chat/panel/CommonChatSystemProxy.h"

#include "chat/panel/ChatPeople.h"
#include "chat/panel/CommonChatPushList.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemView.h"
#include "config/account/MainAccountData.h"
#include "engine/base/Text.h"
#include "inventory/BagList.h"
#include "inventory/UIBagProxy.h"
#include "net/http/SharedCall.h"
#include "proto/clients.pb.h"
#include "proto/records/RoomData.h"
#include "proto/userinfo.pb.h"
#include "room/RoomSync.h"
#include "scene/document/CustomSceneInfo.h"
#include "server/NetworkController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumgGameProxy.h"

DESCRIBE(CommonChatSystemProxy, brask::uikit::BaseProxy)
DESCRIBE(CommonChatSystemDataModel, brask::uikit::BaseModel)

constexpr const char* Loudspeakers = "28"; // of the bag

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

Ref<CommonChatSystemProxy> CommonChatSystemProxy::Get() {
    return brask::uikit::Emvc::Inst()
        ->ProxyMgr()
        ->GetProxy(EnumgGameProxy::CommonChatSystemProxy)
        .As<CommonChatSystemProxy>();
}

void CommonChatSystemProxy::GetUserInfo(const std::string& userid, const Callback<Json>& act) {
    SharedCall::Ask(PROTOCOLS::user_userInfo, {{"uid", userid}}, act, &SharedCall::Ignore,
                    Asking::Quiet);
}

// -- Who rules with the owner -------------------------------------------------------------------------------

void CommonChatSystemProxy::SetManager(const Person& person, const Callback<>& act) {
    Ask("room/roomManagerSet", {{"uid", person->userid}}, [=] {
        if (auto panel = Panel())
            panel->people->SetManager(person->userid, true);
        TellRole(person->userid, true);
        act();
    });
}
void CommonChatSystemProxy::UndoManager(const Person& person, const Callback<>& act) {
    UndoManager(person->userid, {person->userid}, act);
}
void CommonChatSystemProxy::UndoManager(const std::string& uids, const List<std::string>& list,
                                        const Callback<>& act) {
    Ask("room/roomManagerDelete", {{"uid", uids}}, [=] {
        for (const std::string& uid : list) {
            if (auto panel = Panel())
                panel->people->SetManager(uid, false);
            TellRole(uid, false);
        }
        act();
    });
}

// -- Who may stay and talk ----------------------------------------------------------------------------------

void CommonChatSystemProxy::SetBlackList(const Person& person, const Callback<>& act) {
    constexpr int Minutes = 10;
    Ask("room/roomBlackerSet", {{"uid", person->userid}}, [=] {
        if (auto panel = Panel())
            panel->people->SetManager(person->userid, false);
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
        Toast(type == 1 ? "已将对方禁言" : "已将对方解禁");
        act(type);
    });
}

void CommonChatSystemProxy::GetSettings(const Callback<Shared<CustomSceneInfo>>& act) {
    if (!RoomId().empty()) // else nobody rules here
        SharedCall::Ask(PROTOCOLS::roomroomScene, {{"room_id", RoomId()}, {"source", 1}},
                        SharedCall::Read("room", act), &SharedCall::Ignore, Asking::Quiet);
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

// The answer was lost: the bag knows whether one was taken.
static void LookWhetherItWorked(int before, const Callback<bool>& callback,
                                const Callback<>& refused) {
    Callback<Shared<BagList>> compare = [=](const auto& now) {
        if (now->item_count < before)
            callback(true);
        else
            refused();
    };
    SharedCall::Ask("bag/bagInfo", {{"bag_type", Loudspeakers}},
                    SharedCall::Read("bag_info", compare), [=](const Json&) { refused(); });
}

void CommonChatSystemProxy::UseBigTrumpet(const Callback<bool>& callback,
                                          const Callback<>& refused) {
    constexpr const char* NoneLeft = "110143";
    int before = UIBagProxy::GetBagTypeCount(Loudspeakers);
    SharedCall::Ask(PROTOCOLS::bagUse, {{"bag_type", Loudspeakers}, {"use_num", "1"}},
                    Callback<Json>([=](const Json&) { callback(true); }),
                    Callback<Json>([=](const Json& reply) {
                        if (reply.IsNull())
                            LookWhetherItWorked(before, callback, refused);
                        else if (reply["code"].AsText() == NoneLeft)
                            callback(false);
                        else
                            refused();
                    }));
}

// -- To the others in the room --------------------------------------------------------------------------------

// Their profile is in it, as they would send it themselves.
void CommonChatSystemProxy::TellRole(const std::string& userId, bool isManager) {
    Protos::UserDataBase profile;
    profile.Userid = userId;
    profile.UserRoomType = isManager ? CommonChatPushList::Manager : CommonChatPushList::Guest;
    Protos::UserInfoExt ext;
    ext.Values["UserInfoUpdata"] = profile.Serialize();
    Protos::UserInfo message;
    message.UserId = userId;
    message.Ext = ext.Serialize();
    NetworkController::GetInstance()->SyncPushManagerSet(message);
}
bool CommonChatSystemProxy::IsManager(const Protos::UserInfo& told) {
    auto ext = Protos::UserInfoExt::Parse(told.Ext);
    const auto* profile = ext ? ext->Values.Get("UserInfoUpdata") : nullptr;
    auto read = profile ? Protos::UserDataBase::Parse(*profile) : Protos::UserDataBase();
    return read && read->UserRoomType == CommonChatPushList::Manager;
}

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
