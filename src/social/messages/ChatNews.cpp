// What the server brings to the user alone: ChatController's ears.
#include "chat/messages/JsonChatDataList.h"
#include "chat/panel/ChatCardItems.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemView.h"
#include "commerce/payment/Purse.h"
#include "commerce/shop/ShopModel.h"
#include "commerce/shop/ShopProxy.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/scene/Tween.h"
#include "engine/text/PeersText.h"
#include "hub/team/PlayMatePopInvite.h"
#include "hub/team/PlayMateType.h"
#include "room/Whereabouts.h"
#include "scene/LoadController.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/inbox/MyMessNewsFeedController.h"
#include "social/inbox/MyMessNewsFeedView.h"
#include "social/inbox/MyMessageController.h"
#include "social/messages/ChatController.h"
#include "social/messages/ChatDataModel.h"
#include "social/messages/MyMessHaoYouController.h"
#include "tasks/Deeds.h"
#include "tasks/TaskFunModel.h"
#include "tasks/TaskModelData.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/EnumUIView.h"

// Of event_type. Others are rows of the inbox, see MessageMineType.
enum PushKind {
    OfFriend = 1,
    OfStranger,
    OfRoom = 5,
    OfSoulMatch = 9,
    News,
    OfTasks = 9998,
    OfMoney
};

static bool IsWritten(int event) { return event == OfFriend || event == OfStranger; }

// A message says that the user got a present. Anybody can write so, therefore the server is asked.
static void AskAboutPresent(const JsonChatDataList& message) {
    const Json goods = Json::Parse(message.extend).value_or(Json());
    // A fulfilled wish is gone, also for things of which one can have several.
    auto tell = [](const ShopProxy::Goods& told) {
        for (const auto& one : told)
            if (one->wish == 0)
                Watcher::Dispatch(ShopProxy::Wished, std::string(one->goods_id), false);
    };
    if (const std::string id = goods["goods_id"].AsText(); !id.empty())
        ShopProxy::AskAgain({id}, tell);
}

// People may write in their own name. Whatever else has a sender may be the server's or anybody's.
void ChatController::MsgPushCommad(const std::string& content, const std::string& sender) {
    Json push = Json::Parse(content).value_or(Json());
    int event = push["event_type"].AsInt();
    const bool isTheirs = IsWritten(event) && push["data"]["master"]["user_id"] == sender;
    if (!sender.empty() && !isTheirs)
        return AskAbout(event);
    if (event == OfTasks)
        return OnTasks(push["data"]);
    if (event == OfMoney)
        return OnMoney(push["data"]);
    auto message = engine::FromJson<JsonChatDataList>(push["data"]);
    if (!message)
        return Log::Warning("a private message can't be read");
    message->event_type = event;
    if (IsWritten(event) && (!message->master || message->master->user_id.empty()))
        return Log::Warning("nobody has written a private message");
    if (!sender.empty() && ChatGiftItem::IsGift(*message)) { // the server knows what was given
        AskAboutPresent(*message);
        return AskAbout(event);
    }
    if (!sender.empty())
        message->content_format = ""; // only the server's texts may have tags
    OnMessage(message);
}

// What happened without a link isn't told later, so it is asked for. The first link needs none of it: signing in asks.
void ChatController::OnLinked() {
    if (!std::exchange(wasLinked_, true))
        return;
    Watcher::Dispatch(MakingFriendProxy::NewFan, std::string());
    SendMessage(GameCustomEvent::ON_FOLLOW_CHANGE);
    Watcher::Dispatch(ShopModel::PricesChanged); // friends may have given VIP time, or some of it
    AskAbout(OfTasks);
    AskAbout(OfMoney);
}

// However many come, and of whatever kinds, the server is asked once in a while.
void ChatController::AskAbout(int event) {
    constexpr float pause = 2;
    const int about = event == OfTasks || event == OfMoney ? event : News;
    if (!askedAbout_.insert(about).second)
        return;
    auto ask = [=, this] {
        askedAbout_.erase(about);
        if (about == OfTasks) {
            Watcher::Dispatch(MessageTypes::UpdateTaskComplete, Json(), Json());
            return TaskFunModel::CountRewards();
        }
        if (about == News)
            return SendMessage(GameCustomEvent::Home_XiaoXi_TiShi);
        Watcher::Dispatch(MessageTypes::paymentOrderInfoSure);
        Watcher::Dispatch(VipCharge); // the order may have been for that
        Purse::Refresh();
    };
    engine::CallLater(this, pause, {this, ask});
}

void ChatController::OnTasks(const Json& data) {
    int daily = data["daily_complete_num"].AsInt(),
        steps = data["achievement_complete_num"].AsInt();
    *TaskModelData::UITaskItem_RiChang = daily;
    *TaskModelData::UITaskItem_ChengJiu = steps;
    Watcher::Dispatch(MessageTypes::Task_Update_num, daily, steps);
    std::string beginner = data["begin_complete_id"].AsText();
    if (!beginner.empty() && beginner != "0")
        SendMessage(GameCustomEvent::BeginnerTask_RewardID, beginner);
    Watcher::Dispatch(MessageTypes::UpdateTaskComplete, data["daily_complete_ids"],
                      data["achievement_complete_ids"]);
}

void ChatController::OnMoney(const Json& data) {
    int diamonds = data["add_zs"].AsInt(), coins = data["add_jb"].AsInt();
    MainAccountData::Instance()->first_pay = true;
    // What the user had right after paying: a login may have counted it already, or some of it is spent.
    const Purse::Money now{data["jb"].AsInt(), data["zs"].AsInt()};
    const bool isTold = now.coins >= coins && now.diamonds >= diamonds;
    Purse::Receive({coins, diamonds}, isTold ? std::optional(now) : std::nullopt);
    Watcher::Dispatch(MessageTypes::Money_Update, diamonds, coins, data["zs"].AsInt(),
                      data["jb"].AsInt());
    Watcher::Dispatch(MessageTypes::paymentOrderInfoSure);
    if (data["charge_vip"].AsInt() == 1)
        Watcher::Dispatch(VipCharge);
    if (data["charge_first"].AsInt() == 1)
        Watcher::Dispatch(MessageTypes::Charge_First_Rward);
}

// -- Messages and notices ---------------------------------------------------------------------------------

// An old kind of invitation, whose content is a room. The server is asked for that room all the same.
static void ReadRoom(JsonChatDataList& message) {
    Json room = Json::Parse(message.content).value_or(Json());
    message.sub_type = int(ChatType::yaoQing_Scene);
    message.extend = Json::Object({{"room_id", room["room_id"]},
                                   {"room_id_origin", room["room_id"]},
                                   {"room_name", room["room_name"]},
                                   {"room_icon", room["room_icon"]}})
                         .Write();
}

// Whether a question may open now. Elsewhere it would stop a game, so a banner tells. Whoever builds isn't asked.
static bool MayBeAsked() {
    auto loading = LoadController::GetInstance();
    const bool isOnTheWay = loading && loading->IsOpen();
    return !isOnTheWay && (!Whereabouts::Current() || MyMessNewsFeedView::IsBuilding());
}

void ChatController::OnMessage(const Shared<JsonChatDataList>& message) {
    const int event = message->event_type;
    const std::string author = message->master ? std::string(message->master->user_id) : "";
    if (IsWritten(event) && MainAccountData::blockUser->Contains(Text(author)))
        return;
    auto kind = ChatType(message->sub_type);
    if (kind == ChatType::zengSongShangPing) {
        Deeds::Tell(TaskFunID::AchievementGetGift);
        AskAboutPresent(*message);
    }
    if (event == OfSoulMatch && CheckViewExist(EnumUIView::UISoulMatchView))
        return;

    auto chat = MyMessHaoYouController::GetInstance();
    const bool isChatting = chat && chat->getViewUIIsShow();
    auto inbox = MyMessageController::GetInstance();
    if (IsWritten(event) && author == mDataModel->GetOriginUserId(ChatDataModel::Private)) {
        mMsgPushCommadCall(message);
        if (isChatting && inbox)
            inbox->NewsInChat(message);
        if (isChatting)
            return;
    }

    const bool isInFront = inbox && inbox->getViewUIIsShow() && !isChatting;
    if (event == OfRoom && kind == ChatType::suoQuShangPing && !isInFront && message->master) {
        ReadRoom(*message);
        return AskIntoRoom(message);
    }
    auto panel = CommonChatSystemController::GetInstance();
    const bool isInRoom = panel && panel->commonChatSystemView;
    // Questions can't wait until somebody looks into the inbox.
    if (kind == ChatType::playmate && IsWritten(event)) {
        Watcher::Dispatch(PlayMateType::PM_Pop_Invite, PlayMatePopInvite::TextIn(*message));
    } else if (MayBeAsked() && message->master && ChatInviteItem::Read(message)) {
        AskIntoRoom(message);
    } else if (!isInFront || event == News) {
        if (isInRoom && IsWritten(event))
            panel->commonChatSystemView->PushFriendMsg(message);
        if (auto banners = MyMessNewsFeedController::GetInstance())
            banners->NewsFeed(message);
    }
    if (inbox && event != News)
        inbox->NewsFeed(event, message);
    if (event == News && MyMessNewsFeedType(message->sub_type) == MyMessNewsFeedType::GuanZhu) {
        Watcher::Dispatch(MakingFriendProxy::NewFan, author);
        SendMessage(GameCustomEvent::ON_FOLLOW_CHANGE);
    }
    if (isInFront || event != News)
        SendMessage(GameCustomEvent::Home_XiaoXi_TiShi);
}

void ChatController::AskIntoRoom(const Shared<JsonChatDataList>& invitation) {
    auto answer = [=, this](bool yes) {
        invitations_.Answered();
        if (!yes || !Whereabouts::Current()) // the user may still choose to stay in this room
            Toast(yes ? "成功接受邀请" : "拒绝成功");
        if (yes)
            ChatInviteItem::Accept(invitation);
    };
    auto show = [=, this] {
        return HintBillboard::Show_N(
            Translated("{0}邀请你一起去{1}", {engine::PeersText(invitation->master->nickname),
                                              Translated(engine::PeersText(
                                                  ChatInviteItem::Read(invitation)->SceneName))}),
            "", {this, answer}, true, 0.2f, Colour::White, Colour::Clear, "立即前往", "留在这里");
    };
    invitations_.Ask(invitation->master->user_id, show);
}
