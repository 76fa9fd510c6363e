// Who is here: CommonChatSystemView's list of people, and the plates over their heads.
#include "chat/heads/VoiceUISet.h"
#include "chat/managers/ManagerNameList.h"
#include "chat/messages/BannerAdvertisingBoard.h"
#include "chat/panel/CommonChatMono.h"
#include "chat/panel/CommonChatPushList.h"
#include "chat/panel/CommonChatSystemView.h"
#include "chat/panel/CommonOnlineScrollList.h"
#include "chat/voice/PersonalChatVoice.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"
#include "player/others/AIUserInfo.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "room/RoomSync.h"
#include "scene/document/CustomSceneInfo.h"
#include "server/NetworkController.h"

#include <algorithm>
#include <cmath>

static const std::string& OwnId() { return MainAccountData::Instance()->userBase->user_id; }

Shared<CommonChatPushList> CommonChatSystemView::Find(const std::string& userId) const {
    auto found = std::ranges::find_if(userDatas,
                                      [&](const auto& person) { return person->userid == userId; });
    return found == userDatas.end() ? nullptr : *found;
}

Shared<CommonChatPushList> CommonChatSystemView::FindOrAdd(const std::string& userId) {
    auto person = Find(userId);
    if (!person) {
        person = Create<CommonChatPushList>();
        person->userid = userId;
        userDatas.push_back(person);
    }
    return person;
}

// -- They come --------------------------------------------------------------------------------------------

void CommonChatSystemView::RoomJoinOk(const Shared<Protos::RoomInfo>&, bool) {
    for (const auto& user : RoomSync::GetInstance()->ListRoomUserInfo)
        OnComes(user->UserInfo->UserId);
    SetSelfInfo(CommonChatPushList::Guest);
}

void CommonChatSystemView::OnComes(const std::string& userId) {
    auto info = AiController::GetInstance()->GetAIUserInfo(userId);
    if (info && info->userDataBase && !Find(userId)) {
        Protos::UserDataBase profile = *info->userDataBase;
        profile.Userid = userId;
        AddUserChat(profile);
    }
}

// The name is there before the avatar that carries it.
void CommonChatSystemView::OnStands(const Ref<Ai>& ai) {
    OnComes(ai->AiUserId);
    if (auto person = Find(ai->AiUserId))
        VoiceUISet::LoadVocie(person);
}

void CommonChatSystemView::OnRenamed(const std::string& userId, const std::string& name) {
    if (auto person = Find(userId)) {
        person->userName = name;
        RefreshUser();
    }
}

// Who rules the room is in its settings; people call themselves guests.
static int RoleIn(const CustomSceneInfo& room, const std::string& userId, int told) {
    if (std::string(room.master_uid) == userId)
        return CommonChatPushList::Owner;
    if (room.manager.Contains(userId))
        return CommonChatPushList::Manager;
    return told == CommonChatPushList::Helper ? told : int(CommonChatPushList::Guest);
}

void CommonChatSystemView::AddUserChat(const Protos::UserDataBase& profile) {
    if (profile.Userid.empty())
        return;
    auto person = FindOrAdd(profile.Userid);
    person->userName = profile.UserName;
    person->selfTexturePath = profile.AvartImage;
    person->sortLeave = RoleIn(*customScenes, profile.Userid, profile.UserRoomType);
    person->vipLevel = profile.VipLevel;
    person->vipEtime = profile.VipEtime;
    RefreshUser();
    VoiceUISet::LoadVocie(person);
}

void CommonChatSystemView::AddUserChat(const Protos::VoiceData& voice) {
    auto person = Find(voice.Userid);
    if (!person)
        return;
    auto shown = [&] {
        return std::tuple(person->MicStatus, person->MicLink, person->IsTalking());
    };
    auto before = shown();
    person->MicStatus = voice.MicStatus;
    person->MicVolume = std::isfinite(voice.MicVolume) ? voice.MicVolume : 0;
    person->MicLink = voice.MicLink;
    person->UpVoicetime = std::isfinite(voice.UpVoicetime) ? voice.UpVoicetime : 0; // sorted by
    if (shown() != before) // a voice goes up and down several times a second
        RefreshUser();
    VoiceUISet::LoadVocie(person);
}

void CommonChatSystemView::SetSelfInfo(int role) {
    auto profile = NetworkController::GetInstance()->UpdataRoomUserInfo(role);
    AddUserChat(profile);
    BannerAdvertisingBoard::VIPRoomJion(profile);
}

void CommonChatSystemView::SetManager(const std::string& userId, bool isManager) {
    auto& managers = customScenes->manager;
    std::erase_if(managers, [&](const Text& id) { return std::string(id) == userId; });
    if (isManager)
        managers.push_back(userId);
    if (auto person = Find(userId)) {
        person->sortLeave = RoleIn(*customScenes, userId, CommonChatPushList::Guest);
        VoiceUISet::LoadVocie(person);
        RefreshUser();
    }
}

// -- And go -----------------------------------------------------------------------------------------------

void CommonChatSystemView::LeaveUser(const std::string& userId) {
    std::erase_if(userDatas, [&](const auto& person) { return person->userid == userId; });
    VoiceUISet::DeVoiveItem(userId);
    BannerAdvertisingBoard::ClearLeavel(userId);
    RefreshUser();
}

void CommonChatSystemView::RoomLevel() {
    userDatas.clear();
    VoiceUISet::Clear();
    RefreshUser();
}

// -- The list ---------------------------------------------------------------------------------------------

void CommonChatSystemView::RefreshUser() {
    personCount->SetText(
        ToText(userDatas.size()) + " " +
        MultipleLanguage::MultipleLanguageManager::GetInstance()->MultipleLanguageText_Get(
            "人在线"));
    commonOnlineScrollList->OnClick(userDatas);
    mFrameObj->FindDeep("btn_managers")->SetActive(RetRoomLevel() == CommonChatPushList::Owner);
}

void CommonChatSystemView::ShowPeople(bool show) { mFrameObj->Find("ChatList")->SetActive(show); }
void CommonChatSystemView::TogglePeople() {
    ShowPeople(!mFrameObj->Find("ChatList")->IsSwitchedOn());
}

void CommonChatSystemView::OpenFriendInfo(const std::string& userId) const {
    if (auto person = Find(userId))
        commonChatMono->PersonInfo(person);
}

void CommonChatSystemView::ShowManagers() {
    mFrameObj->Find("ManagerNameList")->Get<ManagerNameList>()->Group_Show();
}

VoiceHouseTyple CommonChatSystemView::ListKind() const {
    return commonOnlineScrollList->voiceHouseTyple;
}
void CommonChatSystemView::SetListKind(VoiceHouseTyple kind) {
    commonOnlineScrollList->voiceHouseTyple = kind;
    RefreshUser();
}

bool CommonChatSystemView::Rules() const {
    int role = RetRoomLevel();
    return role != -1 && role != CommonChatPushList::Guest;
}
int CommonChatSystemView::RetRoomLevel() const {
    auto own = Find(OwnId());
    return own ? own->sortLeave : -1;
}
