#include "social/messages/ChatController.h"

#include "chat/messages/WorldText.h"
#include "config/account/MainAccountData.h"
#include "hub/team/PlayMateManager.h"
#include "hub/team/PlayMateType.h"
#include "net/socket/Networker.h"
#include "proto/chat.pb.h"
#include "proto/msg.pb.h"
#include "server/NetworkController.h"
#include "social/inbox/MyMessageController.h"
#include "social/messages/ChatConversation.h"
#include "social/messages/ChatDataModel.h"
#include "social/messages/ChatProxy.h"
#include "tasks/Deeds.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/EnumGameModel.h"

DESCRIBE(ChatController, brask::uikit::BaseController)

void ChatController::Init() {
    BaseController::Init();
    instance = this;
    mDataModel = GetModel(EnumGameModel::ChatDataModel).As<ChatDataModel>();
    Watcher::On(PlayMateType::PM_RECONNECT_OK, {this, &ChatController::OnLinked});
}

void ChatController::Open(const std::string& userId, int source, const std::string& name,
                          const std::string& head, const Callback<>& closed) {
    instance->mDataModel->SetChatData(userId, source, ChatDataModel::Private, name, head);
    ::SendMessage(GameCustomEvent::OPEN_MyMessHaoYou_VIEW,
                  Create<MyMessChatType>(MyMessChatType::FromPage, closed));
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

// The game server brings it to the other at once.
static void Bring(const std::string& toUserId, int sub_type, const std::string& content,
                  const std::string& extend) {
    constexpr int PrivateMessage = 1; // of event_type
    auto data = Create<JsonChatDataList>();
    data->create_time = MainAccountData::Instance()->ServerTime();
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

void ChatController::ChatSend(const std::string& toUserId, int sub_type, const std::string& content,
                              const std::string& extend, int source, const Callback<Json>& success,
                              const Callback<Json>& fail) {
    auto agreed = [=](const Json& reply) {
        Bring(toUserId, sub_type, content, extend);
        success(reply);
    };
    ChatProxy::MesagePrivateSend(toUserId, sub_type, content, extend, source,
                                 Callback<Json>(this, agreed), fail, Asking::Busy);
}

WorldText ChatController::ChatSend(int sub_type, const std::string& content,
                                   const std::string& extend, Origin origin) {
    auto data = Create<JsonChatDataList>();
    data->sub_type = sub_type;
    data->content = content;
    data->extend = extend;
    data->create_time = MainAccountData::Instance()->ServerTime();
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

// -- Lines of a chat --------------------------------------------------------------------------------------

List<Shared<ChatLine>> ChatController::Unsent(const std::string& toUserId) const {
    const auto* lines = unsent_.Get(toUserId);
    return lines ? *lines : List<Shared<ChatLine>>();
}

// Of photos and films the server wants no more than where they are in the album.
static std::string SentExtend(const JsonChatDataList& message) {
    auto kind = ChatType(message.sub_type);
    if (kind != ChatType::photo && kind != ChatType::video)
        return message.extend;
    return Json::Parse(message.extend).value_or(Json())["album_id"].AsText();
}

static void Bring(const std::string& toUserId, const JsonChatDataList& message) {
    Bring(toUserId, message.sub_type, message.content, SentExtend(message));
    if (message.sub_type == int(ChatType::normal))
        Deeds::Tell(TaskFunID::ChatWithOther);
}

// The server's page has the line. If it counted as failed, the other one hasn't got their copy yet.
void ChatController::HasArrived(const std::string& toUserId, const Shared<ChatLine>& line) {
    unsent_[toUserId].Remove(line);
    if (std::exchange(line->state, ChatLine::New) == ChatLine::Failed)
        Bring(toUserId, *line->message);
}

void ChatController::Send(const std::string& toUserId, const Shared<ChatLine>& line) {
    if (line->state == ChatLine::Sending)
        return;
    auto& unsent = unsent_[toUserId];
    if (!unsent.Contains(line))
        unsent.push_back(line);
    line->message->create_time = MainAccountData::Instance()->ServerTime(); // the time of this try
    line->state = ChatLine::Sending;
    lineChanged(line);
    SendNext(toUserId);
}

// Keeps a sent line for as long as another one with the same words may be taken for it.
static void Remember(List<Shared<ChatLine>>& said, const Shared<ChatLine>& line) {
    const auto since = MainAccountData::Instance()->ServerTime() - ChatConversation::TimeDelay;
    std::erase_if(said, [=](const auto& one) { return one->message->create_time < since; });
    said.push_back(line);
}

bool ChatController::IsOpen(const std::string& userId) const {
    return mDataModel->GetOriginUserId(ChatDataModel::Private) == userId;
}

// The chat's page finds out what has become of a line whose answer was lost. Without it the server is asked here.
void ChatController::LookFor(const std::string& toUserId, const Shared<ChatLine>& line,
                             const Callback<>& then) {
    constexpr int newest = 1, rows = 20;
    auto came = [=, this](const Json& reply) {
        ChatConversation chat;
        for (const auto& said : said_[toUserId]) // they may say the same as the line
            chat.Add(said);
        chat.Add(line);
        auto page = engine::FromJson<JsonChatData>(reply["message_list"]);
        if (page && !chat.TakeNewest(*page).empty())
            HasArrived(toUserId, line);
        then();
    };
    ChatProxy::GetChat(toUserId, ChatDataModel::FromStrangers, newest, rows, {this, came},
                       [then](const Json&) { then(); });
}

// One after the other, or they arrive in another order.
void ChatController::SendNext(const std::string& toUserId) {
    const auto& unsent = unsent_[toUserId];
    auto next =
        std::ranges::find(unsent, ChatLine::Sending, [](const auto& l) { return l->state; });
    if (next == unsent.end() || !sendingTo_.insert(toUserId).second)
        return;
    const Shared<ChatLine> line = *next;
    auto answered = [=, this](ChatLine::State state, const std::string& why = "") {
        line->state = state;
        lineChanged(line);
        sendingTo_.erase(toUserId);
        if (state == ChatLine::New)
            Remember(said_[toUserId], line);
        else if (!why.empty())
            Toast(why, 3);
        else if (!IsOpen(toUserId))
            Toast("消息没有送到"); // an open chat shows it by itself
        SendNext(toUserId);
    };
    auto sent = [=, this](const Json&) {
        Bring(toUserId, *line->message);
        unsent_[toUserId].Remove(line);
        answered(ChatLine::New);
        auto inbox = MyMessageController::GetInstance();
        const auto* user = mDataModel->mHaoYouUserDic.Get(toUserId);
        if (inbox && user && !line->message->content.empty())
            inbox->NewsFeed(*user, line->message->content, 0);
    };
    auto end = [=, this](const std::string& why = "") {
        bool hasArrived = !unsent_[toUserId].Contains(line);
        if (hasArrived)
            Bring(toUserId, *line->message);
        answered(hasArrived ? ChatLine::New : ChatLine::Failed, why);
    };
    auto failed = [=, this](const Json& refusal) {
        if (refusal.IsNull() && !IsOpen(toUserId))
            LookFor(toUserId, line, {this, [end] { end(); }});
        else
            end(refusal["message"].AsText());
    };
    ChatProxy::MesagePrivateSend(toUserId, line->message->sub_type, line->message->content,
                                 SentExtend(*line->message), ChatDataModel::FromStrangers,
                                 {this, sent}, {this, failed}, Asking::Quiet);
}

// -- Pages of one -----------------------------------------------------------------------------------------

void ChatController::LoadPage(int page, const Callback<Shared<JsonChatData>>& done,
                              const Callback<>& failed) {
    constexpr int PageSize = 20, Open = ChatDataModel::Private;
    const auto* found = mDataModel->mChatSourceDic.Get(Open);
    if (!found)
        return failed();
    auto chat = *found;
    auto isOpen = [=, this] {
        const auto* now = mDataModel->mChatSourceDic.Get(Open);
        return now && *now == chat;
    };
    auto came = [=, this](const Json& reply) {
        if (!isOpen())
            return;
        chat->mJsonData = nullptr;
        mDataModel->SetData(reply, Open);
        if (!chat->mJsonData)
            return failed();
        chat->mJsonData->page = page; // some servers always give the first one, and say so
        done(chat->mJsonData);
    };
    auto refused = [=](const Json&) {
        if (isOpen())
            failed();
    };
    ChatProxy::GetChat(chat->mMessUseId, chat->mSource, page, PageSize, {this, came},
                       {this, refused});
}
