// What others say, and who may: CommonChatSystemView's ears.
#include "chat/RoomBlackList.h"
#include "chat/messages/BannerAdvertisingBoard.h"
#include "chat/messages/JsonChatDataList.h"
#include "chat/messages/WorldText.h"
#include "chat/panel/ChatCardItems.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemProxy.h"
#include "chat/panel/CommonChatSystemView.h"
#include "config/account/MainAccountData.h"
#include "engine/base/Numbers.h"
#include "hub/HomeController.h"
#include "proto/userinfo.pb.h"
#include "room/SharedKeys.h"
#include "scene/document/CustomSceneInfo.h"
#include "ui/dialogs/UniversalHnit.h"

static const std::string& OwnId() { return MainAccountData::Instance()->userBase->user_id; }

static Ref<CommonChatSystemView> Panel() {
    auto chat = CommonChatSystemController::GetInstance();
    return chat ? chat->commonChatSystemView : nullptr;
}
// Newcomers get what was last shared in the room, too. That is over: nobody says or does it now.
static Ref<CommonChatSystemView> PanelFor(const SharedBy& by) {
    return by.isInitial ? nullptr : Panel();
}

void CommonChatSystemView::Share() {
    using namespace Protos;
    SharedKeys::Hear<UserChat>("ChatContent", [](const UserChat& message, const SharedBy& by) {
        if (auto panel = PanelFor(by))
            panel->OnRoomChat(message);
    });
    SharedKeys::Hear<UserBlackSync>("Black", [](const UserBlackSync& kick, const SharedBy& by) {
        if (auto panel = PanelFor(by))
            panel->OnKicked(kick.UserName);
    });
    SharedKeys::Hear<ToUserStopMic>("ToUserStopMic",
                                    [](const ToUserStopMic& mute, const SharedBy& by) {
                                        if (auto panel = PanelFor(by))
                                            panel->OnMuted(mute.Userid, mute.Status);
                                    });
    SharedKeys::Hear<VoiceStop>("AllForbid", [](const VoiceStop& mute, const SharedBy& by) {
        if (auto panel = PanelFor(by))
            panel->OnAllMuted(mute.State);
    });
    SharedKeys::Hear<UserInfo>("manager", [](const UserInfo& person, const SharedBy& by) {
        if (auto panel = PanelFor(by))
            panel->SetManager(person.UserId, CommonChatSystemProxy::IsManager(person));
    });
    SharedKeys::Hear<VoiceUpOrDown>("VoiceUporDown",
                                    [](const VoiceUpOrDown& message, const SharedBy& by) {
                                        if (auto panel = PanelFor(by))
                                            panel->PushUpOrDown(message);
                                    });
    SharedKeys::Hear<UserDataBase>("UserInfoUpdata",
                                   [](const UserDataBase& profile, const SharedBy& by) {
                                       if (!by.isInitial)
                                           BannerAdvertisingBoard::VIPRoomJion(profile);
                                       if (auto panel = Panel())
                                           panel->AddUserChat(profile);
                                   });
    SharedKeys::Hear<VoiceData>("VoiceData", [](const VoiceData& voice, const SharedBy&) {
        if (auto panel = Panel())
            panel->AddUserChat(voice);
    });
}

// -- The room ---------------------------------------------------------------------------------------------

void CommonChatSystemView::OnRoomChat(const Protos::UserChat& message) {
    if (!textChatScrollList->IsUserBlock(message.Usermouldid))
        SendMessage(GameCustomEvent::DanmuView_Open,
                    std::vector<Any>{std::string(message.Usermouldid), std::string(message.Content),
                                     message.DanmuColor});
    if (message.Usermouldid != OwnId()) // else it shows since it was sent
        AddMessage(TextChatScrollList::RoomChannelId, message);
}

void CommonChatSystemView::OnKicked(const std::string& userId) {
    if (userId == OwnId())
        RoomBlackList::RoomBlackSet("加入黑名单", "你已被逐出房间", "确定",
                                    {&CommonChatSystemView::GoHome});
}
void CommonChatSystemView::GoHome() { HomeController::GetInstance()->BackHome(); }

void CommonChatSystemView::OnMuted(const std::string& userId, bool isMuted) {
    auto& muted = customScenes->forbid;
    std::erase_if(muted, [&](const Text& id) { return std::string(id) == userId; });
    if (isMuted)
        muted.push_back(userId);
    if (userId != OwnId())
        return;
    Mute(isMuted);
    UniversalHnit::Show(2, isMuted ? "你已被禁止发言" : "你已解除发言");
}

void CommonChatSystemView::OnAllMuted(bool isMuted) {
    customScenes->forbid_all = isMuted;
    if (!isMuted && customScenes->forbid.Contains(OwnId()))
        return;
    Mute(isMuted);
    UniversalHnit::Show(2, isMuted ? "全员禁麦中" : "已解除全员禁麦");
}

void CommonChatSystemView::Mute(bool isMuted) {
    PersonalStopMic = isMuted;
    if (isMuted && isonClick)
        Switch(false);
    ShowHint();
}

void CommonChatSystemView::OnBlocked(const std::string& userId) {
    textChatScrollList->BlockUser(userId);
    ShowProtext();
}
void CommonChatSystemView::OnUnblocked(const std::string& userId) {
    textChatScrollList->UnBlockUser(userId);
    ShowProtext();
}

// -- The world --------------------------------------------------------------------------------------------

void CommonChatSystemView::PushWorldMsg(const std::string& content) {
    auto line = WorldText::Read(content);
    if (!line || line->content.empty() || line->userId == OwnId())
        return;
    Protos::UserChat message;
    message.Userid = message.Usermouldid = line->userId;
    message.UserName = line->name;
    message.AvartImage = line->avatar;
    message.Content = line->content;
    if (line->kind != WorldText::Rich) {
        message.VipLevel = engine::ToInt(line->extra);
        return AddMessage(TextChatScrollList::WorldChannelId, message);
    }
    auto json = Json::Parse(line->extra);
    auto rich = json ? engine::FromJson<JsonChatDataList>(*json) : nullptr;
    if (!rich)
        return;
    bool invites = rich->sub_type == int(ChatType::playmate) && ChatInviteItem::Read(rich);
    AddMessage(TextChatScrollList::WorldChannelId, message,
               invites ? TextChatScrollList::TypeInvite : TextChatScrollList::TypeNomalChat, rich);
}
