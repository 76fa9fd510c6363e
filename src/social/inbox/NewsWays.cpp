// Where news lead: MyMessNewsFeedController's ways.
#include "chat/messages/JsonChatDataList.h"
#include "core/events/MessageTypes.h"
#include "home/manager/SceneHomeManager.h"
#include "hub/HomeController.h"
#include "hub/MainController.h"
#include "hub/team/PlayMateManager.h"
#include "hub/team/PlayMateType.h"
#include "net/http/SharedCall.h"
#include "platform/PalluPlatformSDK.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "room/RoomSync.h"
#include "room/Whereabouts.h"
#include "social/centre/UIMyCenterCtr.h"
#include "social/feed/CircleData.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/homepage/FriendsHomePageController.h"
#include "social/inbox/MyMessNewsFeedController.h"
#include "social/messages/ChatController.h"
#include "social/messages/ChatDataModel.h"
#include "tasks/TaskFunModel.h"
#include "tasks/reward/RoomGameRewardCtr.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "util/ConstantUtils.h"

using Ways = MyMessNewsFeedController;

static void ToHub(const Callback<>& go) { HomeController::GetInstance()->ToHub(go); }

// What is to open runs after the tab has been shown, so that it comes to lie above it.
static void ToTab(HomeTab tab, const Callback<>& then) {
    Whereabouts::LeaveFirst([=] { // asks about a post that is being written
        RoomDoors::TurnPage();    // what was tapped before doesn't open there
        HomeController::ShowTab(tab);
        then();
    });
}
static void ToPage(const Callback<>& open) {
    ToHub([=] {
        RoomDoors::TurnPage();
        open();
    });
}
static void HideTeam() { Watcher::Dispatch(PlayMateType::PM_CLOSE, false); }
// An id of nothing but spaces counts as blank too.
static bool IsBlank(const std::string& id) { return engine::Trim(id).empty(); }

// -- To people --------------------------------------------------------------------------------------------------------

void Ways::NewsFeed_Chat(int event_type, const std::string& user_id, const std::string& name,
                         const std::string& head) {
    // A chat opens only in the hub, so whoever may call from a room has to go through ToHub first,
    // as NewsFeed_Firebase does.
    if (Whereabouts::Current())
        return;
    ToTab(HomeTab::xiaoxi, [=] {
        // The chat's partner is set before the event that opens the view, since the event itself
        // says only that it comes from news.
        ChatController::GetInstance()->mDataModel->SetChatData(
            user_id,
            event_type == Friend ? ChatDataModel::FromFriends : ChatDataModel::FromStrangers,
            ChatDataModel::Private, name, head);
        ::SendMessage(GameCustomEvent::OPEN_MyMessHaoYou_VIEW,
                      Create<MyMessChatType>(MyMessChatType::FromNews));
        HideTeam();
    });
}

void Ways::NewsFeed_FriendsHomePage(const std::string& user_id) {
    auto avatarEditor = brask::uikit::Emvc::Inst()->ViewMgr()->GetView(EnumUIView::UICharacterView);
    // Checked before ToPage, which would otherwise take the user to the hub and away from the
    // avatar editor.
    if (UIMyCenterCtr::GetInstance()->ChickIsHave() || (avatarEditor && avatarEditor->IsShow()))
        return;
    ToPage([=] {
        FriendsHomePageController::GetInstance()->OpenPageUI(
            user_id,
            [] {
                ::SendMessage(GameCustomEvent::EXIT_Message_View);
                HideTeam();
            },
            false);
    });
}

void Ways::NewFeed_GunZhu(const std::string& user_id) {
    // Follows on the spot: the user stays on the page or in the room where the banner was tapped.
    MakingFriendProxy::ConcernFriend(user_id, MakingFriendProxy::None);
}

// -- To rooms ---------------------------------------------------------------------------------------------------------

void Ways::NewsFeed_RoomJump(const std::string&, const std::string& room_id,
                             const std::string& room_id_origin) {
    PlayMateManager::GetInstance()->NewsFeed_RoomJump(room_id, room_id_origin, 0, "");
}

// In the hub the room's page opens; from one room to another there is no page on the way.
void Ways::NewsFeed_SceneDetails(const std::string& room_id) {
    // Callers needn't check the id first; OpenRoomOf passes on whatever it has found, even
    // nothing.
    if (IsBlank(room_id))
        return;
    if (Whereabouts::Current())
        return NewsFeed_RoomJump("", room_id, room_id);
    // Runs when the room's data has come, so the team's panel stays as it is until then.
    Callback<Shared<RoomData>> enter = [](const auto& room) {
        MainController::GetInstance()->JumpToScene(room);
        HideTeam();
    };
    RoomDoors::Ask(PROTOCOLS::roomData, {{"room_id", room_id}},
                   SharedCall::Read("room_data", enter));
}

bool Ways::OpenRoomOf(const std::string& extend) {
    // Text that can't be parsed counts as an empty object and so gives no room.
    const std::string room = Json::Parse(extend).value_or(Json())["room_id"].AsText();
    NewsFeed_SceneDetails(room);
    // True means that a room's id was found, not that the room has opened: its data may still be
    // on the way.
    return !IsBlank(room);
}

void Ways::NewsFeed_UserHome(const std::string& room_id, const std::string& room_id_origin) {
    // Both ids are needed to go to somebody's home. If either is blank, as with "12" and "", the
    // way leads to the user's own home instead.
    if (!IsBlank(room_id) && !IsBlank(room_id_origin))
        return NewsFeed_RoomJump("", room_id, room_id_origin);
    if (SceneHomeManager::Instance()) // the user is at home already
        return HideTeam();
    // First out of any room, then to the tab; the family's data is asked for only once the tab is
    // shown.
    ToHub([] {
        ToTab(HomeTab::home, [] { // closes other tabs, which would lie over it
            SceneHomeManager::GetfamilyData();
            HideTeam();
        });
    });
}

// -- To pages ---------------------------------------------------------------------------------------------------------

void Ways::NewsFeed_DongTai() {
    // Whether the user was in a room is noted while the closure is made. Inside it the room has
    // already been left, and the answer would be no.
    ToHub([wasInRoom = bool(RoomSync::GetInstance()->GetRoomData())] {
        if (wasInRoom)
            ConstantUtils::ZsPalluPlatformSDKEvent("inscene_sure_invite");
        ToTab(HomeTab::dongtai, [] {
            // The feed may have made room for the camera while its tab stayed chosen, so it is opened here as well.
            ::SendMessage(GameCustomEvent::OPEN_DONGTAI_VIEW, DongTaiType::Find);
            HideTeam();
        });
    });
}

void Ways::NewsFeed_TaskJump() {
    ToPage([] {
        ::SendMessage(GameCustomEvent::OPEN_Task_VIEW);
        HideTeam();
    });
}

void Ways::NewsFeed_TaskReceive(int type, const std::string& task_id) {
    // Other types have no request to collect them, so they end before the user is taken to the
    // hub.
    if (type != Daily && type != Achievement)
        return;
    const char* path =
        type == Daily ? PROTOCOLS::task_taskDailyReceive : PROTOCOLS::task_achievementReceive;
    // Runs only on the server's answer: the reward page shows the amounts from the reply, and the
    // rewards are counted again once this one has been collected. The amounts are read as text and
    // then turned into numbers.
    auto came = [task_id](const Json& reply) {
        PalluPlatformSDK::GetInstance()->TaEvent_Task(task_id, task_id);
        RoomGameRewardCtr::GetInstance()->OnOpenView(engine::ToInt(reply["ajb"].AsText()),
                                                     engine::ToInt(reply["azs"].AsText()));
        HideTeam();
        TaskFunModel::CountRewards();
    };
    // The request waits until the user is in the hub, so the reward opens there and not in a room
    // that is being left.
    ToHub([=] {
        SharedCall::Ask(path, {{"task_id", task_id}}, Callback<Json>(came),
                        &SharedCall::SayRefused); // nothing else shows that the tap has been heard
    });
}

// -- From a notification of the phone ------------------------------------------------------------------------------------

void Ways::FirebaseNotifyDataFun(const std::string& text) {
    // The notification is JSON with JSON inside: its "data" is a text that has to be parsed again,
    // and the "data" within that is the record itself. A layer that can't be parsed becomes an
    // empty object instead of stopping here.
    Json notification = Json::Parse(text).value_or(Json());
    Json push = Json::Parse(notification["data"].AsText()).value_or(Json());
    // Only news are followed from here; pushes of other event types lead nowhere.
    if (push["event_type"].AsInt() != News)
        return;
    if (auto news = engine::FromJson<JsonChatDataList>(push["data"]))
        NewsFeed_Firebase(*news);
}

void Ways::NewsFeed_Firebase(const JsonChatDataList& news) {
    using enum MyMessNewsFeedType;
    // News may come without a master; the user's id is then empty.
    std::string user = news.master ? std::string(news.master->user_id) : "";
    auto room = JsonPusSceneYaoQing::In(news);
    // A tap on a notification can lead elsewhere than one on the banner: a new follower's home
    // page opens where the banner follows back, and a finished task opens the task page where the
    // banner collects the reward. Sorts that aren't listed do nothing.
    switch (MyMessNewsFeedType(news.sub_type)) {
    case HaoYouShangXian:
    case GuanZhu: return NewsFeed_FriendsHomePage(user);
    case UCGFangJianJinRu:
    case ChangJinDianZan:
    case GuanZhuHaoYouFaBuZuoPing: return NewsFeed_SceneDetails(room->room_id);
    case HaoYouYaoQingFangJian: return NewsFeed_RoomJump(user, room->room_id, room->room_id_origin);
    case DongTaiGuanZhu:
    case DongTaiPingLun:
    case DongTaiPingLunHuiFu:
    case GuanZhuHaoYouFaBuDongTai: return NewsFeed_DongTai();
    case JingRuYongHuJia: return NewsFeed_UserHome(room->room_id, room->room_id_origin);
    case RenWuWanCheng:
    case LinQuJiangLi: return NewsFeed_TaskJump();
    // NewsFeed_Chat gives up inside a room, so the hub comes first. Kind and user are copied
    // because the news may be gone by the time the user is there.
    case SiXin:
    case ZengSongLiWu: return ToHub([=, kind = news.event_type] { NewsFeed_Chat(kind, user); });
    }
}
