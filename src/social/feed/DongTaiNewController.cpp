#include "social/feed/DongTaiNewController.h"

#include "config/account/MainAccountData.h"
#include "net/http/SharedCall.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/homepage/FriendsHomePageController.h"
#include "ui/dialogs/FeatureDoor.h"

DESCRIBE(DongTaiNewController, brask::uikit::BaseController)

void DongTaiNewController::Init() {
    BaseController::Init();
    instance = this;
    // Until there is the page of a post.
    Watcher::On(dongtaibgclicktodetail,
                {this, [](const Shared<CircleData>&, DongTaiType) { FeatureDoor::SayNotOpen(); }});
    Watcher::On(dongtaiclickimg, {this, [](const std::string&) { FeatureDoor::SayNotOpen(); }});
}
void DongTaiNewController::ShowList(DongTaiType, bool, bool, bool, int) { NotYetBuilt(); }

void DongTaiNewController::FollowFriend(const std::string& userid) {
    MakingFriendProxy::ConcernFriend(userid, MakingFriendProxy::None);
}
void DongTaiNewController::CancelFollowFriend(const std::string& userid) {
    MakingFriendProxy::CancelConcernFriend(userid);
}

void DongTaiNewController::DianZan(const std::string& post_id, const Callback<>& refused) {
    auto done = [post_id](const Json& reply) {
        if (reply.Has("star_num"))
            Watcher::Dispatch(dongtaidianzannum, post_id, reply["star_num"].AsInt());
    };
    SharedCall::Ask(
        PROTOCOLS::circlecirclePostStar, {{"post_id", post_id}}, Callback<Json>(done),
        [refused](const Json&) { refused(); }, Asking::Quiet);
}

void DongTaiNewController::AddDongTaiStatistics(const std::string&, int) { NotYetBuilt(); }

void DongTaiNewController::ToUserInfo(const std::string& user_id) {
    if (user_id != OwnId())
        FriendsHomePageController::GetInstance()->OpenPageUI(user_id, {}, false);
}
