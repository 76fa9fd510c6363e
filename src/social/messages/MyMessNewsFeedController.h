// MyMessNewsFeedController: the banners that tell of messages and news, and where they lead.
#pragma once

#include "ui/mvc/BaseController.h"

class MyMessNewsFeedController final : public brask::uikit::BaseController {
    DESCRIBED(MyMessNewsFeedController)

    static Ref<MyMessNewsFeedController> GetInstance() { return instance; }

    void Init() override;
    // Opens the private chat with them, unless the user is in a room. `event_type` 1: a friend.
    void NewsFeed_Chat(int event_type, const std::string& user_id);

private:
    static inline Ref<MyMessNewsFeedController> instance;
};
