/*
 * Suggests people to follow and follows several of them with one call, while the posts themselves
 * are left to DongTaiNewController.
 */
#include "social/feed/DongTaiController.h"

#include "core/events/MessageTypes.h"
#include "engine/base/Text.h"
#include "hub/HomePageData.h"
#include "net/http/SharedCall.h"
#include "social/feed/DongTaiNewController.h"

DESCRIBE(DongTaiController, brask::uikit::BaseController)

void DongTaiController::Init() {
    BaseController::Init();
    instance = this;
}

void DongTaiController::JumpToDongTai(const Json& circle) {
    DongTaiNewController::GetInstance()->OpenSpecial(circle);
}

void DongTaiController::AddFollowFriend(const Callback<List<Shared<UserRecommendList>>>& show) {
    SharedCall::Ask(PROTOCOLS::userRecommendList, {{"count", 15}, {"source", 2}},
                    SharedCall::Read("user_list", show), &SharedCall::Ignore, Asking::Quiet);
}

void DongTaiController::AllFollowFriend(const std::string& uids) {
    auto followed = [uids](const Json&) {
        constexpr int following = 1; // who follows the user too is told apart by the next list
        // For "12,15" the event goes out for 12 and then for 15. This comes before ShowList,
        // because a list asked for before the last follow isn't kept.
        for (const std::string& id : engine::Split(uids, ","))
            Watcher::Dispatch(MessageTypes::friendFollow, id, following);
        // Asks for the first page anew, since the kept one lacks the posts of those just followed.
        DongTaiNewController::GetInstance()->ShowList(DongTaiType::GuanZhu, true, true, true, 1);
    };
    SharedCall::Ask(PROTOCOLS::friendFollowMulti, {{"uids", uids}}, Callback<Json>(followed),
                    &SharedCall::Ignore);
}
