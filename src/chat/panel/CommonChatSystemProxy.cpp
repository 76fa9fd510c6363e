/*
 * Sends the chat panel's requests to the server and passes on to the others what was decided in
 * the room. A ruler's action goes through Decide: it waits in untold while the server is asked,
 * its buttons rest, and once agreed it is pushed through NetworkController. RoomLevel pushes at
 * once whatever still waits. The functions at the end only build and push messages; they ask the
 * server nothing, so a decision that must last has to come through Decide.
 */
#include "chat/panel/CommonChatSystemProxy.h"

#include "chat/panel/ChatPeople.h"
#include "chat/panel/CommonChatPushList.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemView.h"
#include "config/account/MainAccountData.h"
#include "engine/base/Text.h"
#include "inventory/BagList.h"
#include "net/http/SharedCall.h"
#include "net/http/UntilThere.h"
#include "proto/clients.pb.h"
#include "proto/records/RoomData.h"
#include "proto/userinfo.pb.h"
#include "room/RoomSync.h"
#include "scene/document/CustomSceneInfo.h"
#include "server/NetworkController.h"
#include "social/cards/ImageCard2View.h"
#include "ugc/SceneLikes.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumgGameProxy.h"

DESCRIBE(CommonChatSystemProxy, brask::uikit::BaseProxy)
DESCRIBE(CommonChatSystemDataModel, brask::uikit::BaseModel)

using BagKind::Loudspeaker;

// Empty without a room. Ask sends it even so, while GetSettings and KeepWhatWasHeard check for it
// and ask nothing.
static std::string RoomId() {
    auto room = RoomSync::GetInstance()->GetRoomData();
    return room ? std::string(room->room_id) : "";
}
static Ref<CommonChatSystemView> Panel() {
    return CommonChatSystemController::GetInstance()->commonChatSystemView;
}

static void Ask(
    const std::string& path, SharedCall::Form form, const std::function<void()>& done,
    const std::function<void()>& refused = [] {}) {
    // The form is a copy, so the caller's stays without the room, and Decide can send the same one
    // again.
    form.emplace("room_id", RoomId());
    SharedCall::Ask(path, form, Callback<Json>([done](const Json&) { done(); }),
                    Callback<Json>([refused](const Json& refusal) {
                        SharedCall::SayRefused(refusal);
                        refused();
                    }),
                    Asking::Quiet);
}

// What was decided in this room, and neither agreed to nor refused yet.
struct Decision {
    std::string whom; // "" for everybody; "104,105" for two people
    std::function<void()> tell;
};
static PerWorld<Map<int, Decision>> untold;

bool CommonChatSystemProxy::IsDeciding(const std::string& userId) {
    return std::ranges::any_of(*untold, [&](const auto& one) {
        // Compares whole ids: with whom "104,105" both 104 and 105 are being decided on, but 10 is
        // not, as a search in the text would claim.
        const auto ids = engine::Split(one.second.whom, ",");
        return std::ranges::find(ids, userId) != ids.end();
    });
}

// Buttons rest until the answer: then they may say the opposite, and a tap would take the decision back.
static void ShowAwaited(const std::string& whom) {
    for (const std::string& userId : engine::Split(whom, ",")) {
        // Looks into untold again instead of being told the state: with two decisions about one
        // person, the first answer leaves the buttons resting for the second. Callers must
        // therefore change untold before they call this.
        const bool isAwaited = CommonChatSystemProxy::IsDeciding(userId);
        if (auto panel = Panel(); panel && userId.empty())
            panel->people->SetMutingAll(isAwaited);
        if (auto card = ImageCard2View::CardOf(userId))
            card->SetDeciding(isAwaited);
    }
}

// The others hear of a decision once the server has agreed. If the ruler leaves before, they hear it at once: nobody
// could tell them from elsewhere, and whoever was sent away would stay.
static void Decide(const std::string& path, const SharedCall::Form& form,
                   const std::function<void()>& tell, const std::function<void()>& done) {
    static PerWorld<int> last;
    // Gives the decision its own key, so that two about the same person wait side by side and an
    // answer removes only its own.
    const int decision = ++*last;
    const auto uid = form.find("uid");
    // A form without a uid, such as the one for muting all, concerns everybody.
    const std::string whom = uid == form.end() ? "" : uid->second;
    (*untold)[decision] = {whom, tell};
    ShowAwaited(whom);
    auto agreed = [=] {
        // erase gives 1 while the decision still waits, and 0 if RoomLevel has told it already.
        // This keeps the others from hearing it twice.
        const bool isHere = untold->erase(decision) > 0;
        ShowAwaited(whom);
        // Another ruler may have decided since: what all hear last must be what the server holds.
        if (auto panel = Panel(); isHere && whom.empty() && panel && panel->people->IsOutdated())
            return Decide(path, form, tell, done);
        // Only the telling depends on this; done runs in both cases, since the server has agreed
        // either way. When the decision is sent again above, both are left to the repeat.
        if (isHere)
            tell();
        done();
    };
    // Refused: the others hear nothing, done doesn't run, and the buttons are freed unless another
    // decision about the same person waits.
    Ask(path, form, agreed, [=] {
        untold->erase(decision);
        ShowAwaited(whom);
    });
}

void CommonChatSystemProxy::RoomLevel() {
    // Empties untold before telling, so that answers which come later find their decision gone. It
    // has to run while messages still reach the room.
    for (const auto& [number, decision] : std::exchange(*untold, {}))
        decision.tell();
}

Ref<CommonChatSystemProxy> CommonChatSystemProxy::Get() {
    return brask::uikit::Emvc::Inst()
        ->ProxyMgr()
        ->GetProxy(EnumgGameProxy::CommonChatSystemProxy)
        .As<CommonChatSystemProxy>();
}

void CommonChatSystemProxy::GetUserInfo(const std::string& userid, const Callback<Json>& act,
                                        const Callback<Json>& refused) {
    // Unlike Ask, this adds no room and doesn't say the refusal; that is left to the caller.
    SharedCall::Ask(PROTOCOLS::user_userInfo, {{"uid", userid}}, act, refused,
                    Asking::Quiet | Asking::Regular);
}

// -- Who rules with the owner -------------------------------------------------------------------------------

static void ShowRole(const std::string& uid, bool isManager) {
    if (auto panel = Panel())
        panel->people->SetManager(uid, isManager);
}

void CommonChatSystemProxy::SetManager(const Person& person, const Callback<>& act) {
    // Changes the role in the user's own list as well as telling the others. The id is copied now,
    // as this may run much later.
    auto tell = [uid = person->userid] {
        ShowRole(uid, true);
        TellRole(uid, true);
    };
    Decide("room/roomManagerSet", {{"uid", person->userid}}, tell, [=] { act(); });
}

// The server may have muted all just before, which those who lose their role can't tell any more.
static void KeepWhatWasHeard() {
    const std::string room = RoomId();
    auto compare = [=](const Shared<CustomSceneInfo>& held) {
        auto panel = Panel();
        // The answer may come after the user has left or changed rooms; comparing it with another
        // room's panel would mute or unmute the wrong people.
        if (!panel || RoomId() != room)
            return;
        const bool isMuted = panel->people->customScenes->forbid_all == 1;
        // What the panel holds wins. If it says muted and the server holds 2, type 1 is sent
        // again; this goes through Decide, so the others hear it too.
        if ((held->forbid_all == 1) != isMuted)
            CommonChatSystemProxy::Get()->SetAllPersonForbid(isMuted ? 1 : 2, {});
    };
    if (!room.empty())
        SharedCall::Ask(
            PROTOCOLS::roomroomScene, {{"room_id", room}, {"source", 1}},
            SharedCall::Read("room", Callback<Shared<CustomSceneInfo>>(compare)),
            [](const Json&) {}, Asking::Quiet);
}

void CommonChatSystemProxy::UndoManager(const Person& person, const Callback<>& act) {
    UndoManager(List<std::string>{person->userid}, act);
}
void CommonChatSystemProxy::UndoManager(const List<std::string>& userIds, const Callback<>& act) {
    auto tell = [userIds] {
        for (const std::string& uid : userIds) {
            ShowRole(uid, false);
            TellRole(uid, false);
        }
    };
    // One request names them all, as "104,105", so they are agreed to or refused together. The
    // comparison runs in done, after the others have been told of the lost roles.
    Decide("room/roomManagerDelete", {{"uid", engine::Join(userIds, ",")}}, tell, [=] {
        KeepWhatWasHeard();
        act();
    });
}

// -- Who may stay and talk ----------------------------------------------------------------------------------

void CommonChatSystemProxy::SetBlackList(const Person& person, const Callback<>& act) {
    auto tell = [uid = person->userid] {
        constexpr int Minutes = 10;
        // Whoever is sent away also loses a manager's role in the list shown here.
        ShowRole(uid, false);
        Protos::UserBlackSync kick;
        // UserName carries the id, not a nickname. The span goes only into this message; the
        // request names just the person.
        kick.UserName = uid;
        kick.TimeSpan = Minutes;
        NetworkController::GetInstance()->SyncPushBlackSet(kick);
    };
    Decide("room/roomBlackerSet", {{"uid", person->userid}}, tell, [=] { act(); });
}

void CommonChatSystemProxy::SetAllPersonForbid(int type, const Callback<int>& act) {
    // Type 1 mutes, and KeepWhatWasHeard uses 2 to lift it. The message to the others has only a
    // yes or no, so whatever is not 1 lifts.
    Decide(
        "room/roomForbidSpeakAll", {{"type", type}}, [=, this] { SetAllForbid(type == 1); },
        [=] { act(type); });
}

void CommonChatSystemProxy::SetSingleUserForbid(const Person& person, int type,
                                                const Callback<int>& act) {
    Decide(
        "room/roomForbidSpeakOne", {{"type", type}, {"uid", person->userid}},
        [=, this, uid = person->userid] { SetOnerForbid(type == 1, uid); },
        [=] {
            // Said only after the server has agreed, never at the tap.
            Toast(type == 1 ? "已将对方禁言" : "已将对方解禁");
            act(type);
        });
}

void CommonChatSystemProxy::GetSettings(UntilThere& settings,
                                        const Callback<Shared<CustomSceneInfo>>& act) {
    // Without a room act is never called, so callers must not wait for it.
    if (!RoomId().empty()) // without a room nobody rules
        settings.Ask(PROTOCOLS::roomroomScene, {{"room_id", RoomId()}, {"source", 1}},
                     SharedCall::Read("room", act));
}

void CommonChatSystemProxy::SetRoomNameChange(const std::string& roomname, const Callback<>& act) {
    // Doesn't go through Decide: there is no message to the others here, and leaving the room
    // doesn't bring anything forward.
    Ask("room/roomNameChange", {{"room_name", roomname}}, [=] { act(); });
}

// -- Other things ---------------------------------------------------------------------------------------------

// The room's own record doesn't say whether the user likes it already, on its page or since an earlier visit.
void CommonChatSystemProxy::SetSceneStar(const Callback<>& refused) {
    auto room = RoomSync::GetInstance()->room_Data();
    if (!room)
        return;
    // Copies the scene's id now, since the user may be in another scene when the answer comes.
    auto like = [refused, scene = std::string(RoomSync::GetInstance()->tempsceneid)](int likes) {
        SceneLikes::Set(scene, true, [likes](bool) { return likes; }, refused);
    };
    auto known = [like, room](const Json& reply) {
        const Json& now = reply["scene_info"];
        // Adds one only if the like is new: 7 likes and is_stared 0 give 8, but with is_stared 1
        // they stay 7, as the user is among them.
        like(now["zan_num"].AsInt(room->zan_num) + int(now["is_stared"].AsInt() != 1));
    };
    // If the server doesn't answer this, the like is sent all the same, counted from the room's
    // record as if it were new.
    SharedCall::Ask(
        PROTOCOLS::roomroomScene, {{"room_id", room->room_id}, {"source", "1"}},
        Callback<Json>(known), [like, room](const Json&) { like(room->zan_num + 1); },
        Asking::Quiet);
}

void CommonChatSystemProxy::UseBigTrumpet(const Callback<bool>& callback,
                                          const Callback<>& refused) {
    // callback(true) means used and callback(false) means none left; any other refusal is said to
    // the user and goes to refused.
    constexpr const char* NoneLeft = "110143";
    SharedCall::Ask(PROTOCOLS::bagUse, {{"bag_type", ToText(Loudspeaker)}, {"use_num", "1"}},
                    Callback<Json>([=](const Json&) { callback(true); }),
                    Callback<Json>([=](const Json& reply) {
                        if (reply.IsNull()) // no answer: most likely one is used up
                            return callback(true);
                        if (reply["code"].AsText() == NoneLeft)
                            return callback(false);
                        SharedCall::SayRefused(reply);
                        refused();
                    }));
}

// -- To the others in the room --------------------------------------------------------------------------------

// The message has the person's profile in it, as they would send it themselves.
void CommonChatSystemProxy::TellRole(const std::string& userId, bool isManager) {
    Protos::UserDataBase profile;
    profile.Userid = userId;
    // Whoever loses the role becomes a Guest (4), whatever they were before.
    profile.UserRoomType = isManager ? CommonChatPushList::Manager : CommonChatPushList::Guest;
    Protos::UserInfoExt ext;
    // Packed twice: the profile goes as bytes into Values, and the whole ext as bytes into the
    // message. IsManager unpacks in the opposite order and needs the same key.
    ext.Values["UserInfoUpdata"] = profile.Serialize();
    Protos::UserInfo message;
    message.UserId = userId;
    message.Ext = ext.Serialize();
    NetworkController::GetInstance()->SyncPushManagerSet(message);
}
bool CommonChatSystemProxy::IsManager(const Protos::UserInfo& told) {
    auto ext = Protos::UserInfoExt::Parse(told.Ext);
    const auto* profile = ext ? ext->Values.Get("UserInfoUpdata") : nullptr;
    // Without the entry an empty profile is compared; one that can't be read gives false. The
    // pointer reaches into ext, which must live until here.
    auto read = profile ? Protos::UserDataBase::Parse(*profile) : Protos::UserDataBase();
    return read && read->UserRoomType == CommonChatPushList::Manager;
}

void CommonChatSystemProxy::SetAllForbid(bool isMuted) {
    // Only tells the others. SetAllPersonForbid is the way that asks the server first.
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
    // The sender's id and name come from the user's own account; the person meant goes into
    // OtheruserId.
    const auto& user = *MainAccountData::Instance()->userBase;
    Protos::VoiceUpOrDown message;
    message.UserId = std::string(user.user_id);
    message.UserName = std::string(user.nickname);
    message.OtheruserId = otherUserId;
    message.UpOrDown = upOrDown;
    message.VoiceCommand = voiceCommand;
    NetworkController::GetInstance()->SyncPushVoiceUpOrDownSet(message);
}
