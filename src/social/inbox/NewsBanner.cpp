// What banners say.
#include "chat/messages/ChatText.h"
#include "chat/messages/JsonChatDataList.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/text/PeersText.h"
#include "room/RoomDoors.h"
#include "room/Whereabouts.h"
#include "social/inbox/MyMessNewsFeedController.h"
#include "social/inbox/MyMessNewsFeedView.h"
#include "social/inbox/UIMyMItem.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"

using Ways = MyMessNewsFeedController;
using enum MyMessNewsFeedType;

// A view that exists but is hidden doesn't count.
static bool Shows(EnumUIView id) {
    auto view = brask::uikit::Emvc::Inst()->ViewMgr()->GetView(id);
    return view && view->IsShow();
}

// Fills what banners have in common: who, the words and the kind. Callers add the button, the room
// and where a tap leads, and may replace the name or the words.
static NewsBanner About(const JsonChatDataList& news) {
    NewsBanner banner;
    if (news.master) {
        banner.user = news.master->user_id;
        banner.head = news.master->avatar;
        banner.name = engine::PeersText(news.master->nickname);
    }
    // Without a nickname the first parameter of the text serves as the name.
    if (banner.name.empty() && !news.content_params.empty())
        banner.name = engine::PeersText(news.content_params[0]);
    banner.words = ChatText::Notice(news.content, news.content_format, news.content_params);
    // Messages of one event type share a kind, while news and invitations are told apart further.
    // With event_type 9, sub_type 4 and extend "abc" the kind is "9 4 abc"; an ordinary message of
    // that type has just "9".
    banner.kind = ToText(news.event_type);
    if (news.event_type == Ways::News || NewsBanner::Invites(news)) // all others lead to a chat
        banner.kind += Format(" {0} {1}", news.sub_type, news.extend);
    return banner;
}

// -- Somebody has written, or there is a notice in the inbox ---------------------------------------------------------------

static NewsBanner OfMessage(const JsonChatDataList& news) {
    auto banner = About(news);
    // Comes before the check for a room below, so an invitation keeps its button even when the
    // user is in one.
    if (ChatType(news.sub_type) == ChatType::yaoQing_Scene) {
        auto room = JsonPusSceneYaoQing::In(news);
        banner.room = room->room_icon;
        // Words that came with the news win; the sentence with the room's name only fills a gap.
        if (banner.words.empty())
            banner.words =
                Translated("邀请你一起去{0}", {Translated(engine::PeersText(room->room_name))});
        banner.stays = NewsBanner::Long;
        banner.button = "同意";
        banner.go = [=, user = banner.user] {
            Ways::NewsFeed_RoomJump(user, room->room_id, room->room_id_origin);
        };
        return banner;
    }
    bool isWritten = news.event_type == Ways::Friend || news.event_type == Ways::Stranger;
    // Replaces the words from About. A message without content is described by the name of its
    // sort.
    if (isWritten) // as they wrote it
        banner.words = news.content.empty() ? Translated(ChatText::NameOf(news.sub_type))
                                            : ChatText::Shown(news.content);
    else if (banner.name.empty()) // notices have no writer
        banner.name = UIMyMItem::TitleOfList(news.event_type);
    if (Whereabouts::Current())
        return banner; // no button in a room: it would lead to the hub
    banner.button = "立即查看";
    // The closure holds copies, since the tap comes after the news is gone. The chat gets the
    // nickname as it came and not banner.name, which has been through PeersText.
    banner.go = [isWritten, kind = news.event_type, user = banner.user, head = banner.head,
                 name = news.master ? news.master->nickname : Text()] {
        if (isWritten)
            return Ways::NewsFeed_Chat(kind, user, name, head);
        RoomDoors::TurnPage();
        UIMyMItem::OpenList(kind);
    };
    return banner;
}

// -- News of the world ------------------------------------------------------------------------------------------------------

static NewsBanner OfRoom(const JsonChatDataList& news) {
    auto banner = About(news);
    auto room = JsonPusSceneYaoQing::In(news);
    // The room takes the place of the person's name that About has set; the user stays, for the
    // jump.
    banner.name = Translated(engine::PeersText(room->room_name));
    banner.room = room->room_icon;
    // An invitation leads straight into the room and needs both ids. Other room news has no
    // button, and its tap goes through NewsFeed_SceneDetails with one id.
    if (news.sub_type == int(HaoYouYaoQingFangJian)) {
        banner.stays = NewsBanner::Long;
        banner.button = "立即前往";
        banner.go = [=, user = banner.user] {
            Ways::NewsFeed_RoomJump(user, room->room_id, room->room_id_origin);
        };
    } else {
        banner.stays = 5;
        banner.go = [=] { Ways::NewsFeed_SceneDetails(room->room_id); };
    }
    return banner;
}

static NewsBanner OfTask(const JsonChatDataList& news) {
    auto banner = About(news);
    banner.button = "更多任务";
    banner.go = &Ways::NewsFeed_TaskJump;
    // Only a finished task can be collected from its banner; other task news keeps the button that
    // opens the task page.
    if (news.sub_type == int(RenWuWanCheng)) {
        Json task = Json::Parse(news.extend).value_or(Json());
        // Category "2" is a daily task and anything else counts as an achievement. The type later
        // decides which request collects the reward.
        int type = task["task_category"].AsText() == "2" ? Ways::Daily : Ways::Achievement;
        banner.button = "领取";
        banner.go = [type, id = task["task_id"].AsText()] { Ways::NewsFeed_TaskReceive(type, id); };
    }
    return banner;
}

static std::optional<NewsBanner> OfNews(const JsonChatDataList& news) {
    auto banner = About(news);
    switch (MyMessNewsFeedType(news.sub_type)) {
    case GuanZhu:
        banner.button = "回关";
        banner.isFollower = true;
        banner.go = [user = banner.user] { Ways::NewFeed_GunZhu(user); };
        return banner;
    // Likes get a banner only while HomeView exists; the room news below gets one anywhere.
    case ChangJinDianZan:
        if (!brask::uikit::Emvc::Inst()->ViewMgr()->CheckViewExist(EnumUIView::HomeView))
            return {};
        return OfRoom(news);
    case UCGFangJianJinRu:
    case HaoYouYaoQingFangJian:
    case GuanZhuHaoYouFaBuZuoPing: return OfRoom(news);
    case DongTaiGuanZhu:
    case DongTaiPingLun:
    case DongTaiPingLunHuiFu:
        // While the feed is on show, follows and comments there get no banner. A friend's new
        // post, below, gets one all the same.
        if (Shows(EnumUIView::DongTaiView) || Shows(EnumUIView::DongTainewView))
            return {};
        banner.go = &Ways::NewsFeed_DongTai;
        return banner;
    case GuanZhuHaoYouFaBuDongTai:
        banner.button = "立即查看";
        banner.go = &Ways::NewsFeed_DongTai;
        return banner;
    case JingRuYongHuJia:
        banner.button = "立即查看";
        // The room is read now and kept by the closure, as the news itself isn't.
        banner.go = [room = JsonPusSceneYaoQing::In(news)] {
            Ways::NewsFeed_UserHome(room->room_id, room->room_id_origin);
        };
        return banner;
    case RenWuWanCheng:
    case LinQuJiangLi:
        if (Shows(EnumUIView::TaskView))
            return {};
        return OfTask(news);
    default: return {}; // the others also come as messages, with a banner of their own
    }
}

// The newbie guide's first follower.
static NewsBanner OfGuide() {
    // Made without a word from the news: the user's own id and picture stand in for the follower,
    // and the button follows "npc".
    NewsBanner banner;
    banner.name = "QUIB";
    banner.words = Translated("{0}关注了你！", {banner.name});
    banner.user = OwnId();
    banner.head = MainAccountData::Instance()->userBase->avatar;
    banner.button = "回关";
    banner.stays = 0;
    banner.go = [] { Ways::NewFeed_GunZhu("npc"); };
    return banner;
}

bool NewsBanner::Invites(const JsonChatDataList& news) {
    // The number in sub_type belongs to MyMessNewsFeedType for news and to ChatType for everything
    // else, so the event type has to be checked before it can be compared.
    return news.event_type == Ways::News ? news.sub_type == int(HaoYouYaoQingFangJian)
                                         : news.sub_type == int(ChatType::yaoQing_Scene);
}

std::optional<NewsBanner> NewsBanner::Of(const JsonChatDataList& news) {
    switch (news.event_type) {
    case Ways::Guide: return OfGuide();
    case Ways::News: return OfNews(news);
    case int(MessageMineType::FenSi):
    case int(MessageMineType::HuDong): return {}; // they also come as news, with their own banner
    default:
        // An event type without a name in MessageMineType gets no banner, so an unknown one is
        // passed over.
        if (EnumName(MessageMineType(news.event_type)).empty())
            return {};
        return OfMessage(news);
    }
}
