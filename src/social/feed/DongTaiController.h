// DongTaiController: the feed on people's pages.
#pragma once

#include "ui/mvc/BaseController.h"

class UserRecommendList;

class DongTaiController final : public brask::uikit::BaseController {
    DESCRIBED(DongTaiController)

    static Ref<DongTaiController> GetInstance() { return instance; }

    void Init() override;
    void JumpToDongTai(const Json& circle); // opens this post in the feed
    // Whom the user may like to follow.
    void AddFollowFriend(const Callback<List<Shared<UserRecommendList>>>& show);
    void AllFollowFriend(const std::string& uids); // "12,15"

private:
    static inline Ref<DongTaiController> instance;
};
