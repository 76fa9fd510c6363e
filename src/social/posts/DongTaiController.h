// DongTaiController: the posts on people's pages, and a page that has them by kinds. Nothing opens that by itself:
//
//   DongTaiController::GetInstance()->OnOpenView(DongTaiType::My);
//
// Likes, comments and follows of all posts are DongTaiNewController's.
#pragma once

#include "net/http/UntilThere.h"
#include "social/feed/CircleData.h"
#include "ui/mvc/BaseController.h"

class DongTaiView;
class UserRecommendList;

class DongTaiController final : public brask::uikit::BaseController {
    DESCRIBED(DongTaiController)

    static Ref<DongTaiController> GetInstance() { return instance; }

    void Init() override;

    // -- Posts ----------------------------------------------------------------------------------------------------
    // A page of those of this kind; `userid` is whose the posts of `other` are.
    void ShowList(DongTaiType dongTaiType, const std::string& userid, int page,
                  const Callback<Shared<CircleList>>& show, const Callback<>& refused);
    int lastIndex = 0; // about where the user was among those that are recommended
    void JumpToDongTai(const Json& circle);        // opens this post in the feed
    void DongTaiToBuy(const std::string& post_id); // puts what it shows into the cart
    void DongtaiToHePai(const std::string& show_id, const std::string& uid);
    void DongTaiToPaiHang(int type, const std::string& album_id);

    // -- The page -------------------------------------------------------------------------------------------------
    void OnOpenView(DongTaiType dongTaiType);
    void ShowOtherDongTai(const std::string& userid); // what this user has posted
    void CloseDongTai();
    void HotEventView(); // three times out of ten

    // -- People ---------------------------------------------------------------------------------------------------
    // Whom the user may like to follow.
    void AddFollowFriend(const Callback<List<Shared<UserRecommendList>>>& show);
    void AllFollowFriend(const std::string& uids, const Callback<>& refused); // "12,15"

private:
    void GetCircleFind(int page, const Callback<Shared<CircleList>>& show,
                       const Callback<>& refused);

    static inline Ref<DongTaiController> instance;
    Ref<DongTaiView> dongTaiView;
    Shared<CircleList> cacheList; // what was recommended lately
    double cachedUntil_ = 0;
    UntilThere people_{this};
};
