// What others say, and who may: CommonChatSystemView's ears.
#include "chat/messages/BannerAdvertisingBoard.h"
#include "chat/messages/ChatText.h"
#include "chat/messages/JsonChatDataList.h"
#include "chat/messages/WorldText.h"
#include "chat/panel/ChatCardItems.h"
#include "chat/panel/ChatFriends.h"
#include "chat/panel/ChatMicrophone.h"
#include "chat/panel/ChatPeople.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemProxy.h"
#include "chat/panel/CommonChatSystemView.h"
#include "chat/voice/PersonalChatVoice.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/base/Numbers.h"
#include "hub/HomeController.h"
#include "hub/team/PlayMatePopInvite.h"
#include "proto/userinfo.pb.h"
#include "room/SharedKeys.h"
#include "scene/document/CustomSceneInfo.h"
#include "social/friends/UserInfoData.h"
#include "social/messages/ChatDataModel.h"
#include "ui/dialogs/RoomBlackList.h"
#include "ui/dialogs/UniversalHnit.h"

static Ref<CommonChatSystemView> Panel() {
    // Asked anew for each message, so the handlers below keep no panel that may be gone by the
    // time something arrives. Without one the message is dropped.
    auto chat = CommonChatSystemController::GetInstance();
    return chat ? chat->commonChatSystemView : nullptr;
}
// Newcomers also get what was last shared in the room. That is over, so there is no panel for it.
static Ref<CommonChatSystemView> PanelFor(const SharedBy& by) {
    return by.isInitial ? nullptr : Panel();
}

// The message is about its sender, whatever id is written in it.
template <class M>
static M Of(const SharedBy& by, M told) {
    // M needs a Userid. It is taken by value because handlers get the message as const.
    told.Userid = by.userId;
    return told;
}

// Registers one handler for each shared key. None of them captures a panel; they look it up when
// called. Most go through PanelFor and so ignore what a newcomer gets at the start, but
// UserInfoUpdata and VoiceData use Panel: those first values are how a newcomer learns who is
// there already and who has a microphone.
void CommonChatSystemView::Share() {
    using namespace Protos;
    SharedKeys::Hear<UserChat>("ChatContent", [](const UserChat& message, const SharedBy& by) {
        if (auto panel = PanelFor(by))
            panel->OnRoomChat(message);
    });
    SharedKeys::Hear<UserBlackSync>("Black", [](const UserBlackSync& kick, const SharedBy& by) {
        // Needs no panel, so it checks isInitial itself. Otherwise somebody who was sent away and
        // came back could be thrown out again by the old message. UserName holds an id here, which
        // OnKicked compares with the user's own.
        if (!by.isInitial)
            OnKicked(kick.UserName);
    });
    SharedKeys::Hear<ToUserStopMic>("ToUserStopMic",
                                    [](const ToUserStopMic& mute, const SharedBy& by) {
                                        // Userid is the person to be muted, not the sender, so it
                                        // must not go through Of.
                                        if (auto panel = PanelFor(by))
                                            panel->OnMuted(mute.Userid, mute.Status);
                                    });
    SharedKeys::Hear<VoiceStop>("AllForbid", [](const VoiceStop& mute, const SharedBy& by) {
        if (auto panel = PanelFor(by))
            panel->OnAllMuted(mute.State);
    });
    SharedKeys::Hear<UserInfo>("manager", [](const UserInfo& person, const SharedBy& by) {
        auto panel = PanelFor(by);
        if (!panel)
            return;
        // Has to come before RenewMute, which reads the manager list that SetManager changes.
        panel->people->SetManager(person.UserId, CommonChatSystemProxy::IsManager(person));
        panel->RenewMute(); // muting all doesn't mute those who rule
    });
    // Also tells who had no link of a seat that was asked for, given or taken away meanwhile.
    SharedKeys::Hear<VoiceUpOrDown>(
        "VoiceUporDown",
        [](const VoiceUpOrDown& message, const SharedBy& by) {
            if (auto panel = PanelFor(by))
                panel->microphone->PushUpOrDown(message, by.userId);
        },
        Lasting::Yes);
    SharedKeys::Hear<UserDataBase>(
        "UserInfoUpdata", [](const UserDataBase& told, const SharedBy& by) {
            auto profile = Of(by, told);
            if (!by.IsOver()) // who came before isn't announced
                BannerAdvertisingBoard::VIPRoomJion(ChatPeople::AsOfNow(profile));
            // Unlike the announcement above this is done for early values too, or those who came
            // before the user would miss their role.
            if (auto panel = Panel())
                panel->people->AddUserChat(profile);
        });
    SharedKeys::Hear<VoiceData>(
        "VoiceData",
        [](const VoiceData& voice, const SharedBy& by) {
            if (auto panel = Panel())
                panel->people->AddUserChat(Of(by, voice));
        },
        Lasting::Yes);
}

// -- The room ---------------------------------------------------------------------------------------------

void CommonChatSystemView::OnRoomChat(const Protos::UserChat& message) {
    // A blocked author's words don't go to that view but are still handed to AddMessage, which
    // makes its own check before showing them over the head.
    if (!textChatScrollList->IsUserBlock(message.Usermouldid))
        SendMessage(GameCustomEvent::DanmuView_Open,
                    std::vector<Any>{std::string(message.Usermouldid), std::string(message.Content),
                                     message.DanmuColor});
    if (message.Usermouldid != OwnId()) // the user's own shows since it was sent
        AddMessage(TextChatScrollList::RoomChannelId, message);
}

// Who is sent away is out of the room before they read why.
void CommonChatSystemView::OnKicked(const std::string& userId) {
    if (userId != OwnId())
        return;
    HomeController::GetInstance()->BackHome();
    RoomBlackList::RoomBlackSet("加入黑名单", "你已被逐出房间", "确定", {});
}

void CommonChatSystemView::OnMuted(const std::string& userId, bool isMuted) {
    // Done for everybody, since the settings are kept for the whole room; what follows concerns
    // the user alone. It must precede RenewMute, which reads the forbid list.
    people->SetMuted(userId, isMuted);
    if (userId != OwnId())
        return;
    // Being unmuted while all are muted is an exception for this user: with forbid_all 1 and
    // isMuted false it becomes true, and RenewMute lets them talk. Being muted takes the exception
    // back.
    mayTalk_ = !isMuted && people->customScenes->forbid_all == 1;
    RenewMute();
    Toast(isMuted ? "你已被禁止发言" : "你已解除发言");
}

void CommonChatSystemView::OnAllMuted(bool isMuted) {
    // The bool is stored as 1 or 0, which is what the comparisons with 1 expect.
    people->Decide().forbid_all = isMuted;
    people->RefreshUser(); // shows the switch to who rules
    // A new decision for all ends earlier exceptions, so somebody allowed to talk before is muted
    // again with the rest.
    mayTalk_ = false;
    RenewMute();
    // Those who rule aren't affected and read nothing. Lifting it isn't announced to somebody who
    // is muted by name either, because they still can't talk.
    if (!people->Rules() && (isMuted || !people->customScenes->forbid.Contains(OwnId())))
        Toast(isMuted ? "全员禁麦中" : "已解除全员禁麦");
}

// Asks what was decided while the user had no link or was still on the way. Only others' decisions can be missing.
void CommonChatSystemView::OnJoined() {
    const auto& settings = *people->customScenes;
    auto take = [this](const Shared<CustomSceneInfo>& now) {
        // If something was decided here while the answer was on its way, the answer would undo it.
        // It is dropped and the settings are asked for again, until one answer is newer than the
        // last decision.
        people->IsOutdated() ? OnJoined() : TakeSettings(now);
    };
    const std::string owner = settings.master_uid;
    // Asks if another person owns the room or if there is any manager. An owner without managers
    // is the only one who decides, so nothing can have been missed.
    if ((!owner.empty() && owner != OwnId()) || !settings.manager.empty())
        CommonChatSystemProxy::GetSettings(settings_, {this, take});
}

// Works the state out from scratch, so call it after each change to forbid_all, forbid, manager or
// mayTalk_. PersonalStopMic, set here, also stops written messages in PushChatContent.
void CommonChatSystemView::RenewMute() {
    const auto& settings = *people->customScenes;
    const bool rules = // they can't silence themselves
        settings.master_uid == OwnId() || settings.manager.Contains(OwnId());
    const bool isMuted =
        (settings.forbid_all == 1 && !rules && !mayTalk_) || settings.forbid.Contains(OwnId());
    PersonalChatVoice::Instance()->PersonalStopMic = isMuted;
    // Muting closes an open microphone. Lifting it doesn't open one again.
    if (isMuted && microphone->HasVoice())
        microphone->CloseVoice2();
    ShowHint();
    textChatScrollList->Refresh();
}

void CommonChatSystemView::OnBlocked(const std::string&) {
    textChatScrollList->Refresh();
    ShowProtext();
}

// -- The world, and friends -------------------------------------------------------------------------------

// Invitations come without words.
static void GiveWords(Protos::UserChat& message, const PlayMatePopInvite& invite) {
    // Words that were written are kept. The scene's name is translated first and then put in place
    // of {0}.
    if (message.Content.empty())
        message.Content = Translated("一起去{0}吧", {Translated(invite.SceneName)});
}

void CommonChatSystemView::PushWorldMsg(const std::string& content) {
    auto line = WorldText::Read(content);
    // The user's own lines were added when they were said, so the one that comes back would stand
    // there twice. Text that can't be read is dropped as well.
    if (!line || line->userId == OwnId())
        return;
    Protos::UserChat message;
    message.Userid = message.Usermouldid = line->userId;
    message.UserName = line->name;
    message.AvartImage = line->avatar;
    message.Content = line->content;
    auto type = TextChatScrollList::TypeNomalChat;
    Shared<JsonChatDataList> rich;
    if (line->kind != WorldText::Rich) {
        // What extra means depends on the kind: a VIP level here, JSON for a rich line.
        message.VipLevel = engine::ToInt(line->extra);
        message.VipEtime = -1; // the level was right when it was written
    } else {
        auto json = Json::Parse(line->extra);
        rich = json ? engine::FromJson<JsonChatDataList>(*json) : nullptr;
        // A rich line with broken JSON is dropped whole, not shown as plain text.
        if (!rich)
            return;
        if (auto invite = ChatInviteItem::Read(rich)) {
            type = TextChatScrollList::TypeInvite;
            GiveWords(message, *invite);
        }
    }
    // A rich line that is no invitation and has no words ends here, as there would be nothing to
    // show.
    if (!message.Content.empty())
        AddMessage(TextChatScrollList::WorldChannelId, message, type, rich);
}

void CommonChatSystemView::PushFriendMsg(const Shared<JsonChatDataList>& data) {
    // The author's id names the channel, so a message without one has nowhere to go.
    if (!data->master || data->master->user_id.empty())
        return;
    const auto& author = *data->master;
    const std::string id = author.user_id;
    // The list item is made from the message alone, so it also works for an author who isn't in
    // the list yet. Who writes is taken to be online.
    auto friend_ = Create<FriendList>();
    friend_->user_id = author.user_id;
    friend_->nickname = author.nickname;
    friend_->cnickname = author.cnickname;
    friend_->avatar = author.avatar;
    friend_->vip_level = author.vip_level;
    friend_->vip_etime = author.vip_etime;
    friend_->online = 1;
    friends->OnCreateItem(friend_, true);
    friends->OnFriendStateSet(id, false);
    // Only if no chat is chosen. A new message must not pull the user out of the one they are in.
    if (CommonChatSystemController::GetInstance()->mMessUseId.empty())
        friends->OnChooseItem(id);

    Protos::UserChat message;
    message.Userid = message.Usermouldid = id;
    message.UserName = std::string(author.nickname);
    message.AvartImage = std::string(author.avatar);
    message.Content = std::string(data->content);
    message.CreatTime = std::int32_t(data->create_time);
    message.VipLevel = author.vip_level;
    message.VipEtime = author.vip_etime;
    auto type = TextChatScrollList::TypeNomalChat;
    // The order counts: a gift replaces the words, an invitation then decides the type and fills
    // in words only if there are none, and the name of the sub-type is the last resort.
    if (ChatGiftItem::IsGift(*data)) {
        type = TextChatScrollList::TypeSend;
        message.Content = Translated("送你一份礼物");
    }
    if (auto invite = ChatInviteItem::Read(data)) {
        type = TextChatScrollList::TypeInvite;
        GiveWords(message, *invite);
    }
    if (message.Content.empty()) // a photo, say
        message.Content = Translated(ChatText::NameOf(data->sub_type));
    // Comes before the check for blocked people: their message is still handed to the list, but it
    // makes no unread mark and no hint.
    AddMessage(id, message, type, data);
    if (textChatScrollList->IsUserBlock(id))
        return;
    // A lower event_type is raised to FromFriends; a higher one is kept.
    unread_[id] = std::max(data->event_type, int(ChatDataModel::FromFriends));
    if (IsShowChatArea && textChatScrollList->GetChannelId() == id)
        return TellRead(id);
    friends->SetNews(id, true);
    // Must come after AddMessage, which clears lastWords_ if this channel is chosen. That can be
    // so while the chat area is closed, and then the hint is still wanted.
    lastWords_ = id;
    ShowProtext();
}
