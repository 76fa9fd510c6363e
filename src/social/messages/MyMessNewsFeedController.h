// MyMessNewsFeedController: the banners that tell of messages and news, and where they lead.
#pragma once

#include "ui/mvc/BaseController.h"

class MyMessNewsFeedController final : public brask::uikit::BaseController {
    DESCRIBED(MyMessNewsFeedController)

    static Ref<MyMessNewsFeedController> GetInstance() { return instance; }

    void Init() override;
    static constexpr int Friend = 1, Stranger = 2; // of `event_type`
    // Opens the private chat with them in the hub, in place of the team's page.
    static void NewsFeed_Chat(int event_type, const std::string& user_id);

private:
    static inline Ref<MyMessNewsFeedController> instance;
};
