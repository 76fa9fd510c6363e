#include "social/messages/ChatController.h"

#include "chat/messages/JsonChatDataList.h"
#include "chat/messages/WorldText.h"
#include "chat/panel/ChatCardItems.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemView.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/util/DateTime.h"
#include "engine/text/PeersText.h"
#include "hub/team/PlayMateManager.h"
#include "hub/team/PlayMatePopInvite.h"
#include "hub/team/PlayMateType.h"
#include "net/http/SharedCall.h"
#include "net/socket/Networker.h"
#include "proto/chat.pb.h"
#include "proto/msg.pb.h"
#include "server/NetworkController.h"
#include "ui/dialogs/HintBillboard.h"

DESCRIBE(ChatController, brask::uikit::BaseController)

constexpr int PrivateMessage = 1; // of event_type

void ChatController::Init() {
    BaseController::Init();
    instance = this;
}

// -- Writing ----------------------------------------------------------------------------------------------

static Shared<JsonChat_Master> Sender() {
    const auto& user = *MainAccountData::Instance()->userBase;
    auto master = Create<JsonChat_Master>();
    master->user_id = user.user_id;
    master->nickname = user.nickname;
    master->cnickname = user.cnickname;
    master->avatar = user.avatar;
    master->vip_level = user.vip_level;
    master->vip_etime = user.vip_etime;
    return master;
}

// The API keeps it; the game server brings it to the other at once.
void ChatController::ChatSend(const std::string& toUserId, int sub_type, const std::string& content,
                              const std::string& extend, int source, const Callback<Json>& success,
                              const Callback<Json>& fail) {
    SharedCall::Ask(PROTOCOLS::message_messagePrivateSend,
                    {{"uid", toUserId},
                     {"sub_type", sub_type},
                     {"content", content},
                     {"extend", extend},
                     {"source", source}},
                    success, fail, Asking::Quiet);
    auto data = Create<JsonChatDataList>();
    data->create_time = UnixSeconds(LocalNow());
    data->message_id = ToText(data->create_time);
    data->sub_type = sub_type;
    data->master = Sender();
    data->content = data->title = content;
    data->content_format = "";
    data->content_params = List<Text>::Empty();
    data->extend = extend;
    data->isfrom = data->received = 1;
    data->event_type = PrivateMessage;

    constexpr int Personal = 2;
    Protos::Msg message;
    message.MType = Personal;
    message.Target = toUserId;
    message.Content =
        Json::Object({{"event_type", PrivateMessage}, {"data", engine::ToJson(data)}}).Write();
    message.Sender.Make().UserId = std::string(data->master->user_id);
    Networker::GetInstance()->SendSurely({Network::Opcode::ChatRequest, message});
}

WorldText ChatController::ChatSend(int sub_type, const std::string& content,
                                   const std::string& extend, Origin origin) {
    auto data = Create<JsonChatDataList>();
    data->sub_type = sub_type;
    data->content = content;
    data->extend = extend;
    data->create_time = UnixSeconds(LocalNow());
    const auto& user = *MainAccountData::Instance()->userBase;
    WorldText line{WorldText::Rich, user.user_id, user.nickname,
                   user.avatar,     content,      engine::ToJson(data).Write()};
    Protos::ChatRequest request;
    request.ChatType = origin == Origin::Team;
    request.Target = origin == Origin::Team ? PlayMateManager::GetInstance()->GetTeamId() : "0";
    request.Content = line.Write();
    NetworkController::GetInstance()->SyncPushWorldChatContent(request);
    return line;
}

// -- Reading ----------------------------------------------------------------------------------------------

void ChatController::MsgPushCommad(const std::string& content) {
    auto push = Json::Parse(content);
    auto message = push ? engine::FromJson<JsonChatDataList>((*push)["data"]) : nullptr;
    if (!message)
        return Log::Warning("a private message can't be read");
    int event = (*push)["event_type"].AsInt();
    if (event != PrivateMessage && event != 2) {
        NotYetBuilt(); // what the inbox tells of
        return;
    }
    if (message->sub_type == int(ChatType::playmate))
        return Watcher::Dispatch(PlayMateType::PM_Pop_Invite, PlayMatePopInvite::TextIn(*message));
    if (auto panel = CommonChatSystemController::GetInstance()->commonChatSystemView)
        panel->PushFriendMsg(message);
    else if (message->master && ChatInviteItem::Read(message))
        AskIntoRoom(message);
}

// Outside of rooms, where no chat shows it.
void ChatController::AskIntoRoom(const Shared<JsonChatDataList>& invitation) {
    auto answer = [=, this](bool yes) {
        invitations_.Answered();
        if (yes)
            ChatInviteItem::Accept(invitation);
    };
    auto show = [=, this] {
        return HintBillboard::Show_N(
            "提示",
            Translated("{0}邀请你一起去{1}",
                       {engine::PeersText(invitation->master->nickname),
                        engine::PeersText(ChatInviteItem::Read(invitation)->SceneName)}),
            {this, answer});
    };
    invitations_.Ask(invitation->master->user_id, show);
}
