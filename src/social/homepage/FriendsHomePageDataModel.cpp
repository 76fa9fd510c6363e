/*
 * Sends the requests about another user: reading their info, liking them and blocking them. On
 * success each first dispatches an event to whoever shows that user and then calls the caller's
 * callback, so a caller can build on what the listeners did. Likes and blocks change nothing here
 * until the server has agreed.
 */
#include "social/homepage/FriendsHomePageDataModel.h"

#include "chat/voice/PersonalChatVoice.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "social/feed/FeedCall.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(FriendsHomePageDataModel, brask::uikit::BaseModel)
DESCRIBE(FriendsHomePageProxy, brask::uikit::BaseProxy)

void FriendsHomePageProxy::GetUserInfo(const std::string& uid,
                                       const Callback<Shared<JsonUserInfoData>>& done,
                                       const Callback<>& refused, Asking how) {
    auto told = [done](const Shared<JsonUserInfoData>& user) {
        Watcher::Dispatch(Told, user->user_id, user->nickname, user->avatar);
        done(user);
    };
    SharedCall::Ask(
        PROTOCOLS::user_userInfo, {{"uid", uid}},
        SharedCall::Read("user_info", Callback<Shared<JsonUserInfoData>>(told)),
        [=](const Json&) { refused(); }, how);
}

void FriendsHomePageProxy::SetStar(const std::string& uid, bool isLiked, const Callback<>& done,
                                   const Callback<>& refused) {
    auto starred = [=](const Json&) {
        Watcher::Dispatch(Starred, uid, isLiked);
        done();
    };
    // The server takes 1 for giving a like and 2 for taking it back.
    SharedCall::Ask(PROTOCOLS::userStar, {{"uid", uid}, {"type", isLiked ? 1 : 2}},
                    Callback<Json>(starred), FeedCall::Undone(refused), Asking::Quiet);
}

static void OnBlocked(const std::string& uid, bool isBlocked) {
    Toast(isBlocked ? "你已屏蔽该玩家" : "你已解除对该玩家的屏蔽");
    auto& blocked = *MainAccountData::blockUser;
    // Removing first keeps the id in the list at most once, even if it was blocked already.
    blocked.Remove(Text(uid));
    if (isBlocked)
        blocked.push_back(uid);
    PersonalChatVoice::Instance()->MuteUsersStream(isBlocked, {uid}, {});
    // Comes after the list has changed, because listeners such as UIFriendsHomePageView read
    // blockUser to decide what to show.
    Watcher::Dispatch(isBlocked ? MessageTypes::BlockThisUser : MessageTypes::UnBlockThisUser, uid);
}

void FriendsHomePageProxy::SetBlocked(const std::string& uid, bool isBlocked,
                                      const Callback<>& answered) {
    auto done = [=](const Json&) {
        OnBlocked(uid, isBlocked);
        answered();
    };
    // OnBlocked runs on success alone, so a refused request leaves the block list and the voice
    // streams as they were; `answered` is passed for both outcomes.
    SharedCall::Ask(PROTOCOLS::userBlackSet, {{"uid", uid}, {"type", isBlocked ? 1 : 2}},
                    Callback<Json>(done), FeedCall::Undone(answered), Asking::Quiet);
}
