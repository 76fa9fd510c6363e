// MyMessNewsFeedController: the banners that tell of messages and news, and where they lead. Other pages use its ways
// too; those that lead out of a room leave it first.
#pragma once

#include "net/http/UntilThere.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseProxy.h"

class JsonChatDataList;
class MyMessNewsFeedView;

// What the world tells: the `sub_type` of messages whose `event_type` is News.
ENUM(MyMessNewsFeedType, HaoYouShangXian = 1, GuanZhu, UCGFangJianJinRu, HaoYouYaoQingFangJian,
     DongTaiGuanZhu, DongTaiPingLun, DongTaiPingLunHuiFu, ChangJinDianZan, GuanZhuHaoYouFaBuZuoPing,
     GuanZhuHaoYouFaBuDongTai, JingRuYongHuJia, RenWuWanCheng, LinQuJiangLi, SiXin, ZengSongLiWu)

class MyMessNewsFeedController final : public brask::uikit::BaseController {
    DESCRIBED(MyMessNewsFeedController)

    static Ref<MyMessNewsFeedController> GetInstance() { return instance; }

    void Init() override;

    static constexpr int Friend = 1, Stranger = 2, News = 10, Guide = -9999; // of `event_type`
    void NewsFeed(const Shared<JsonChatDataList>& news);                     // a banner

    // -- Where they lead ----------------------------------------------------------------------------------------
    // Opens the private chat with them in the hub, in place of the team's page. Does nothing in a room.
    static void NewsFeed_Chat(int event_type, const std::string& user_id,
                              const std::string& name = "", const std::string& head = "");
    // Both ids as in JsonPusSceneYaoQing. The server is asked for the room.
    static void NewsFeed_RoomJump(const std::string& invite_user_id, const std::string& room_id,
                                  const std::string& room_id_origin);
    static void NewsFeed_FriendsHomePage(const std::string& user_id);
    static void NewFeed_GunZhu(const std::string& user_id); // follows them
    static void NewsFeed_DongTai();                         // the feed
    static void NewsFeed_SceneDetails(const std::string& room_id);
    // By the `extend` of a notice. False: it tells of a post.
    static bool OpenRoomOf(const std::string& extend);
    // Takes the reward of a daily task or of an achievement.
    static constexpr int Daily = 1, Achievement = 2;
    static void NewsFeed_TaskReceive(int type, const std::string& task_id);
    static void NewsFeed_TaskJump();
    // The user's own: the room where guests are, or without one where it is furnished.
    static void NewsFeed_UserHome(const std::string& room_id, const std::string& room_id_origin);

    // The client was opened from a notification of the phone: goes there at once.
    void FirebaseNotifyDataFun(const std::string& text);

private:
    void OnOpenView();
    void OnCloseView();
    void Show(const Shared<JsonChatDataList>& news);
    void AskWhoIsMuted();
    void NewsFeed_Firebase(const JsonChatDataList& news);

    Ref<MyMessNewsFeedView> mView;
    std::vector<Shared<JsonChatDataList>> unsure_; // they wait until it is known who is muted
    UntilThere muted_{this};
    static inline Ref<MyMessNewsFeedController> instance;
};

// The room that a message tells of, in its `extend`.
class JsonPusSceneYaoQing final : public Record {
    DESCRIBED(JsonPusSceneYaoQing)

    Text room_id, room_id_origin; // as it runs, and as it was made
    Text room_name, room_icon;

    // With empty texts if there is none.
    static Shared<JsonPusSceneYaoQing> In(const JsonChatDataList& message);
};

class MyMessNewsFeedDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(MyMessNewsFeedDataModel)
};
class MyMessNewsFeedProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(MyMessNewsFeedProxy)
};
