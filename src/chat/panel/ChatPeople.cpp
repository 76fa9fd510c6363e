/*
 * Keeps one entry for each person in the room and redraws the list and the plates over heads from
 * those entries. Avatars, profiles, voices and chat messages arrive separately and in no fixed
 * order, so most handlers look the person up by id, change the entry in place and then call
 * RefreshUser, VoiceUISet or both. Roles are worked out from the room's settings, which must be
 * there before the first profile is added. Local changes to those settings go through Decide,
 * which notes the time, so that an answer asked for earlier can be recognised as outdated.
 */
#include "chat/panel/ChatPeople.h"

#include "chat/heads/VoiceUISet.h"
#include "chat/managers/ManagerNameList.h"
#include "chat/messages/BannerAdvertisingBoard.h"
#include "chat/panel/CommonChatMono.h"
#include "chat/panel/CommonChatPushList.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemProxy.h"
#include "chat/panel/CommonOnlineScrollList.h"
#include "components/screens/VideoBinderComponent.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Toggle.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Label.h"
#include "net/http/WebManager.h"
#include "player/others/AIUserInfo.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "room/PlayerSync.h"
#include "room/RoomKind.h"
#include "room/RoomSync.h"
#include "scene/document/CustomSceneInfo.h"
#include "server/NetworkController.h"
#include "ui/mvc/GameCustomEvent.h"

#include <algorithm>
#include <cmath>

DESCRIBE(ChatPeople, Behaviour,
         FIELDS(ChatList, btn_managers, list, personCount, muteAll, upVoiceButton),
         METHODS(TogglePeople, ShowManagers, MuteAll, Invite))

void ChatPeople::Created() {
    Hearing hears(this);
    hears(MessageTypes::AiCreatSure, &ChatPeople::OnStands);
    hears(MessageTypes::UpdateUserNickName, &ChatPeople::OnRenamed);
    hears(AIUserInfo::Changed, &ChatPeople::OnProfile);
    hears(MessageTypes::UpdateUserInfoByRoleAvatar, &ChatPeople::OnStanding);
}

// Null for somebody who isn't in the list. Otherwise it shares the entry itself, so what the
// caller changes is what the list shows.
Shared<CommonChatPushList> ChatPeople::Find(const std::string& userId) const {
    auto found = std::ranges::find_if(userDatas,
                                      [&](const auto& person) { return person->userid == userId; });
    return found == userDatas.end() ? nullptr : *found;
}

// Keeps ids unique in userDatas. A new entry has nothing but its id, so the caller has to fill in
// the rest before the list is shown.
Shared<CommonChatPushList> ChatPeople::FindOrAdd(const std::string& userId) {
    auto person = Find(userId);
    if (!person) {
        person = Create<CommonChatPushList>();
        person->userid = userId;
        userDatas.push_back(person);
    }
    return person;
}

// -- They come --------------------------------------------------------------------------------------------

// The room knows what the user's VIP time was at the login.
static void TellVip() {
    const auto& user = *MainAccountData::Instance()->userBase;
    const auto& told = NetworkController::GetInstance()->userData;
    // Level and end time are compared as a pair, so a renewal that leaves the level alone is told
    // too. Without a told profile there is nothing to compare and nothing is sent.
    if (told &&
        std::pair(told->VipLevel, told->VipEtime) != std::pair(user.vip_level, user.vip_etime))
        PlayerSync::ChangeUserBase("", "");
}

// Safe to run again after a reconnect: OnComes skips who is listed, and SetSelfInfo updates the
// user's own entry. Guest is only what the user tells; RoleIn still makes them Owner or Manager if
// the settings say so.
void ChatPeople::RoomJoinOk(const Shared<Protos::RoomInfo>&, bool) {
    for (const auto& user : RoomSync::GetInstance()->ListRoomUserInfo) {
        BannerAdvertisingBoard::WasHere(user->UserInfo->UserId);
        OnComes(user->UserInfo->UserId);
    }
    TellVip(); // comes before the role, with which the others announce who comes
    SetSelfInfo(CommonChatPushList::Guest);
}

void ChatPeople::OnComes(const std::string& userId) {
    auto info = AiController::GetInstance()->GetAIUserInfo(userId);
    // Called both on joining and when an avatar stands. Whichever call first finds a profile adds
    // the person, and later ones do nothing.
    if (info && info->userDataBase && !Find(userId)) {
        Protos::UserDataBase profile = *info->userDataBase;
        // The profile is copied and gets the id that was looked up, so that the new entry is found
        // under that same id next time.
        profile.Userid = userId;
        AddUserChat(profile);
    }
}

// The name is there before the avatar that carries it.
void ChatPeople::OnStands(const Ref<Ai>& ai) {
    // OnComes does nothing for somebody already listed, so the plate is loaded here for them as
    // well, now that there is an avatar to carry it.
    OnComes(ai->AiUserId);
    if (auto person = Find(ai->AiUserId))
        VoiceUISet::LoadVocie(person);
}

void ChatPeople::OnRenamed(const std::string& userId, const std::string& name) {
    if (auto person = Find(userId)) {
        person->userName = name;
        VoiceUISet::LoadVocie(person);
        RefreshUser();
    }
}

// They have bought VIP time since they came, or were given some.
void ChatPeople::OnProfile(const std::string& userId) {
    if (auto person = Find(userId)) {
        Protos::UserDataBase profile =
            *AiController::GetInstance()->GetAIUserInfo(userId)->userDataBase;
        profile.Userid = userId;
        // Hands the present role back in as the told one. RoleIn accepts Helper only from there,
        // so without this line a helper could fall to Guest just by renewing VIP time.
        profile.UserRoomType = person->sortLeave;
        AddUserChat(profile);
    }
}

void ChatPeople::OnStanding(const bool& isOwn, const Shared<MasterData>&) {
    if (auto own = isOwn ? Find(OwnId()) : nullptr) {
        own->selfTexturePath = std::string(MainAccountData::Instance()->userBase->avatar);
        RefreshUser();
        VoiceUISet::LoadVocie(own);
        TellVip();
    }
}

// What somebody says has the VIP time of now.
void ChatPeople::OnSays(const Protos::UserChat& message) {
    auto person = Find(message.Usermouldid);
    // Most messages bring nothing new, and then the plate is left as it is.
    if (!person || (person->vipLevel == message.VipLevel && person->vipEtime == message.VipEtime))
        return;
    person->vipLevel = message.VipLevel;
    person->vipEtime = message.VipEtime;
    VoiceUISet::LoadVocie(person);
}

// The settings say who rules the room, not what people tell of themselves.
static int RoleIn(const CustomSceneInfo& room, const std::string& userId, int told) {
    // The order matters: an owner who is also in the manager list stays Owner. Of what is told
    // only Helper counts, so somebody who tells Owner without being master_uid ends as Guest.
    if (room.master_uid == userId)
        return CommonChatPushList::Owner;
    if (room.manager.Contains(userId))
        return CommonChatPushList::Manager;
    return told == CommonChatPushList::Helper ? told : int(CommonChatPushList::Guest);
}

// A role comes with a profile from when the person came in: this has their name and VIP time of now.
Protos::UserDataBase ChatPeople::AsOfNow(Protos::UserDataBase told) {
    // Works on a copy and returns it unchanged if another person has no profile yet. The user's
    // own data comes from NetworkController, so it needs no avatar. The role in UserRoomType is
    // left as told.
    auto info = AiController::GetInstance()->GetAIUserInfo(told.Userid);
    const bool isOwn = told.Userid == OwnId();
    if (!isOwn && (!info || !info->userDataBase))
        return told;
    const Protos::UserDataBase now = isOwn ? NetworkController::Profile() : *info->userDataBase;
    told.UserName = now.UserName;
    told.AvartImage = now.AvartImage;
    // Level and end time are taken together or not at all. Told level 3 with 5 now gives 5 and its
    // end time; with 0 now, level 3 and the told end time stay.
    if (now.VipLevel > 0) {
        told.VipLevel = now.VipLevel;
        told.VipEtime = now.VipEtime;
    }
    return told;
}

void ChatPeople::AddUserChat(const Protos::UserDataBase& profile) {
    // An empty id would make an entry that every later profile without an id would overwrite.
    if (profile.Userid.empty())
        return;
    auto person = FindOrAdd(profile.Userid);
    const Protos::UserDataBase now = AsOfNow(profile);
    person->userName = now.UserName;
    person->selfTexturePath = now.AvartImage;
    // Reads the settings without a check, so customScenes must be set before anybody is added.
    person->sortLeave = RoleIn(*customScenes, profile.Userid, profile.UserRoomType);
    person->vipLevel = now.VipLevel;
    person->vipEtime = now.VipEtime;
    RefreshUser();
    VoiceUISet::LoadVocie(person);
}

void ChatPeople::AddUserChat(const Protos::VoiceData& voice) {
    auto person = Find(voice.Userid);
    if (!person)
        return;
    // The tuple holds copies, not references. Otherwise the state before would change along with
    // the entry and the comparison below would never find a difference.
    auto shown = [&] {
        return std::tuple(person->MicStatus, person->MicLink, person->IsTalking());
    };
    auto before = shown();
    person->MicStatus = voice.MicStatus;
    // The number comes from another client. NaN or infinity counts as silence.
    person->MicVolume = std::isfinite(voice.MicVolume) ? voice.MicVolume : 0;
    const bool hadSeat = std::exchange(person->MicLink, voice.MicLink);
    // The list is sorted by it.
    person->UpVoicetime = std::isfinite(voice.UpVoicetime) ? voice.UpVoicetime : 0;
    if (shown() != before) // a voice goes up and down several times a second
        RefreshUser();
    if (hadSeat != person->MicLink)
        CommonChatMono::RenewCard();
    VoiceUISet::LoadVocie(person);
    // Somebody whose link breaks in the middle of a word can't tell that they fall silent, so that is taken for
    // granted.
    constexpr float patience = 4;
    // Each voice raises the count, and a timer acts only if its number is still the latest. Say
    // voice 7 comes at second 0 and voice 8 at second 2: at second 4 the first timer sees 8 and
    // does nothing, at second 6 the second one silences the person.
    const int told = ++person->voicesTold;
    if (person->MicVolume > 0 && voice.Userid != OwnId())
        engine::CallLater(this, patience,
                          {this, [=, this, silence = voice]() mutable {
                               // The voice is copied because the reference is gone by then. The
                               // entry is compared too: who left and came back has a new one with
                               // its own count. Volume 0 starts no further timer, so this ends
                               // here.
                               silence.MicVolume = 0;
                               if (told == person->voicesTold && person == Find(silence.Userid))
                                   AddUserChat(silence);
                           }});
}

void ChatPeople::SetSelfInfo(int role) {
    // The returned profile also goes straight into the user's own entry, so Rules and RetRoomLevel
    // have an answer from here on.
    auto profile = NetworkController::GetInstance()->UpdataRoomUserInfo(role);
    AddUserChat(profile);
    BannerAdvertisingBoard::VIPRoomJion(AsOfNow(profile));
}

CustomSceneInfo& ChatPeople::Decide() {
    // Notes the time even if the caller then changes nothing, so call it only for a real change,
    // not to read the settings.
    decided_ = Clock::SinceStart();
    return *customScenes;
}
// The same moment counts as outdated. Asking once more costs little, while taking an old answer
// would undo the decision.
bool ChatPeople::IsOutdated() const { return decided_ >= WebManager::AskedAt(); }

// Others who rule may have decided while the user had no link.
void ChatPeople::TakeSettings(const Shared<CustomSceneInfo>& room) {
    // Keeps the given object itself, so later changes through Decide are made in it.
    customScenes = room;
    for (const auto& person : userDatas) {
        // The old role serves as the told one: a helper stays Helper, while a manager missing from
        // the new settings becomes Guest.
        person->sortLeave = RoleIn(*room, person->userid, person->sortLeave);
        VoiceUISet::LoadVocie(person);
    }
    RefreshUser();
    CommonChatMono::RenewCard();
}

static void SetAmong(List<Text>& people, const std::string& userId, bool isAmong) {
    // Removing first keeps an id from standing there twice: adding a to [a, b] gives [b, a].
    // Taking out somebody who isn't there changes nothing.
    std::erase_if(people, [&](const Text& id) { return id == userId; });
    if (isAmong)
        people.push_back(userId);
}

void ChatPeople::SetMuted(const std::string& userId, bool isMuted) {
    // Goes by id alone, so it also holds for somebody who isn't in the room now and applies when
    // they return.
    SetAmong(Decide().forbid, userId, isMuted);
    CommonChatMono::RenewCard();
}

void ChatPeople::SetManager(const std::string& userId, bool isManager) {
    SetAmong(Decide().manager, userId, isManager);
    ThisNode().Find("ManagerNameList")->Get<ManagerNameList>()->SetManager(userId, isManager);
    if (userId == OwnId())
        VideoBinderComponent::RenewControl();
    if (auto person = Find(userId)) {
        // The settings were changed above, so RoleIn sees the new state. With Guest as the told
        // role, whoever loses the post becomes Guest, but an owner stays Owner.
        person->sortLeave = RoleIn(*customScenes, userId, CommonChatPushList::Guest);
        VoiceUISet::LoadVocie(person);
        RefreshUser();
    }
    CommonChatMono::RenewCard();
}

// -- And go -----------------------------------------------------------------------------------------------

void ChatPeople::LeaveUser(const std::string& userId) {
    // userId must not refer to the string inside the entry: erasing may free that, and the id is
    // still needed below.
    std::erase_if(userDatas, [&](const auto& person) { return person->userid == userId; });
    VoiceUISet::DeVoiveItem(userId);
    BannerAdvertisingBoard::ClearLeavel(userId);
    RefreshUser();
    // Comes last, so that listeners who ask Find no longer get the person.
    left(userId);
}

void ChatPeople::RoomLevel() {
    // Empties the list at once without calling left for anybody. The settings stay, but with the
    // user's own entry gone the role is -1, so RefreshUser hides what belongs to those who rule.
    userDatas.clear();
    VoiceUISet::Clear();
    RefreshUser();
}

// -- The list ---------------------------------------------------------------------------------------------

void ChatPeople::RefreshUser() {
    // Works everything out from the present state, so it may be called at any time, also with
    // nobody in the list.
    personCount->SetText(ToText(userDatas.size()) + Translated("人在线"));
    list->OnClick(userDatas);
    btn_managers->SetActive(RetRoomLevel() == CommonChatPushList::Owner);
    muteAll->ThisNode().Parent()->SetActive(Rules());
    // Before the settings have come the switch shows off.
    muteAll->SetOnSilently(customScenes && customScenes->forbid_all == 1);
    ShowTranslated(upVoiceButton->GetBelow<engine::Label>(Inactive::Include),
                   Rules() ? "上麦" : "申请上麦"); // who rules takes a seat without asking anybody
}

void ChatPeople::ShowPeople(bool show) {
    ChatList->SetActive(show);
    if (show)
        CommonChatSystemController::GetInstance()->ComeToFront();
    controls_.HideControlsIf(show);
    ChatList->FindDeep("InviteHere")->SetActive(!RoomSync::GetInstance()->Kind().isAlone);
}
void ChatPeople::TogglePeople() { ShowPeople(!ChatList->IsSwitchedOn()); }

void ChatPeople::ShowManagers() {
    ThisNode().Find("ManagerNameList")->Get<ManagerNameList>()->Group_Show();
}

void ChatPeople::MuteAll(bool on) {
    RefreshUser(); // the switch stays until the server has agreed
    auto agreed = [this](int type) {
        // The server is sent 1 for on and 2 for off, while the settings keep 1 and 0: type 2 gives
        // forbid_all 0.
        Decide().forbid_all = type == 1;
        RefreshUser();
    };
    CommonChatSystemProxy::Get()->SetAllPersonForbid(on ? 1 : 2, {this, agreed});
}
void ChatPeople::SetMutingAll(bool isAwaited) { muteAll->SetInteractable(!isAwaited); }

void ChatPeople::Invite() {
    ShowPeople(false);
    SendMessage(GameCustomEvent::OPEN_INVITEFRIEND_VIEW);
}

VoiceHouseTyple ChatPeople::ListKind() const { return list->voiceHouseTyple; }
void ChatPeople::SetListKind(VoiceHouseTyple kind) {
    list->voiceHouseTyple = kind;
    RefreshUser();
}

bool ChatPeople::Rules() const {
    int role = RetRoomLevel();
    // Leaves Owner, Manager and Helper, since RoleIn gives no other role besides Guest.
    return role != -1 && role != CommonChatPushList::Guest;
}
int ChatPeople::RetRoomLevel() const {
    auto own = Find(OwnId());
    // -1 also after the room was left, because RoomLevel clears the list.
    return own ? own->sortLeave : -1;
}
