// MyMessNewsFeedController: the banners that tell of messages and news, and where they lead. Other pages use its ways
// too; each leaves the room first, if the user is in one.
#pragma once

#include "ui/mvc/BaseController.h"

class JsonChatDataList;

class MyMessNewsFeedController final : public brask::uikit::BaseController {
    DESCRIBED(MyMessNewsFeedController)

    static Ref<MyMessNewsFeedController> GetInstance() { return instance; }

    void Init() override;
    void NewsFeed(const Shared<JsonChatDataList>& news); // a banner

    // -- Where they lead ----------------------------------------------------------------------------------------
    static constexpr int Friend = 1, Stranger = 2; // of `event_type`
    // Opens the private chat with them in the hub, in place of the team's page.
    static void NewsFeed_Chat(int event_type, const std::string& user_id);
    static void NewsFeed_RoomJump(const std::string& invite_user_id, const std::string& room_id,
                                  const std::string& room_id_origin);
    static void NewsFeed_FriendsHomePage(const std::string& user_id);
    static void NewFeed_GunZhu(const std::string& user_id); // follows them
    static void NewsFeed_DongTai();                         // the feed
    static void NewsFeed_SceneDetails(const std::string& room_id);
    static void NewsFeed_TaskReceive(int type, const std::string& task_id);
    static void NewsFeed_TaskJump();
    static void NewsFeed_UserHome(); // the user's own

private:
    static inline Ref<MyMessNewsFeedController> instance;
};
