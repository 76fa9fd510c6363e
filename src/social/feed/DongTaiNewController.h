// DongTaiNewController: opens the feed, loads its posts and passes on what people do with them.
#pragma once

#include "core/events/Watcher.h"
#include "social/feed/CircleData.h"
#include "ui/mvc/BaseController.h"

class DongTaiNewController final : public brask::uikit::BaseController {
    DESCRIBED(DongTaiNewController)

    static Ref<DongTaiNewController> GetInstance() { return instance; }

    // Events on Watcher.
    static constexpr Event<std::string> dongtaiclickimg{"dongtaiclickimg"}; // a picture was tapped
    static constexpr Event<std::string, int> dongtaidianzannum{"dongtaidianzannum"}; // post, likes
    // post, comments
    static constexpr Event<std::string, int> dongtaipinglunnum{"dongtaipinglunnum"};
    // Whether the list goes back to its start.
    static constexpr Event<bool> doangtaishowtoprefreshormessage{"doangtaishowtoprefreshormessage"};
    static constexpr Event<> doangtaitotopfreshpost{"doangtaitotopfreshpost"}; // load it anew
    // A post was tapped.
    static constexpr Event<Shared<CircleData>, DongTaiType> dongtaibgclicktodetail{
        "dongtaibgclicktodetail"};
    // Shows the bar to write comments in, or hides it: see InputAndEmojiNode.
    static constexpr Event<bool> showinputandemoji{"showinputandemoji"};

    void Init() override;

    // The feed's view gets what comes.
    void ShowList(DongTaiType dongTaiType, bool isfrist, bool isload, bool reload, int page);
    void FollowFriend(const std::string& userid);
    void CancelFollowFriend(const std::string& userid);
    void DianZan(const std::string& post_id, const Callback<>& refused); // likes it, or no longer
    void AddDongTaiStatistics(const std::string& dongtaiid, int index);  // a post was seen
    void ToUserInfo(const std::string& user_id);

private:
    static inline Ref<DongTaiNewController> instance;
};
