/*
 * Shows how the user and somebody else follow each other, and follows or lets go on a tap. Show
 * sets the person and the state, and events about the same person update it later, whichever page
 * caused them. A tap locks both buttons until an answer comes. The answer merely unlocks them; the
 * new state arrives through the friendFollow event.
 */
#include "social/friends/FollowButton.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "social/friends/MakingFriendProxy.h"

DESCRIBE(FollowButton, Behaviour, FIELDS(NotYet, Followed), METHODS(OnTap))

void FollowButton::Created() {
    Watcher::On(MessageTypes::friendFollow, {this, &FollowButton::OnFollowed});
    Watcher::On(MakingFriendProxy::NewFan, {this, &FollowButton::OnFan});
}

std::string FollowButton::TextOf(int follow) {
    // In 1 and 3 the user follows already, so both offer to stop. 2 is a fan whom the user may
    // follow back.
    constexpr const char* texts[] = {"关注", "取消关注", "回关", "取消关注"};
    return follow >= 0 && follow < 4 ? texts[follow] : "";
}

void FollowButton::Show(const std::string& userId, int follow, int source) {
    // Another person doesn't inherit the lock of the one before. The same person shown again stays
    // locked while a request is under way.
    if (std::exchange(userId_, userId) != userId)
        isAsking_ = false;
    follow_ = MakingFriendProxy::FollowNow(userId, follow);
    source_ = source;
    Refresh();
}

// One doesn't follow oneself.
void FollowButton::Refresh() {
    const bool isKnown = follow_ >= 0 && follow_ < 4 && userId_ != OwnId();
    const bool isFollowed = MakingFriendProxy::IsFollowed(follow_);
    NotYet->ThisNode().SetActive(isKnown && !isFollowed);
    Followed->ThisNode().SetActive(isKnown && isFollowed);
    for (const auto& button : {NotYet, Followed}) {
        button->SetInteractable(!isAsking_);
        ShowTranslated(button->ThisNode().GetBelow<engine::Label>(Inactive::Include),
                       TextOf(follow_));
    }
}

void FollowButton::OnTap() {
    // The order matters: an unknown state returns before the lock is set. Otherwise the first tap
    // locks, and a second one finds true and stops.
    if (follow_ < 0 || std::exchange(isAsking_, true))
        return;
    Refresh();
    Callback<> answered{this, [this, whom = userId_] { OnAnswer(whom); }};
    Callback<int> done{this, [this, whom = userId_](int) { OnAnswer(whom); }};
    if (MakingFriendProxy::IsFollowed(follow_))
        MakingFriendProxy::CancelConcernFriend(userId_, done, answered);
    else
        MakingFriendProxy::ConcernFriend(userId_, source_, done, "", answered);
}

// The row may show somebody else by then.
void FollowButton::OnAnswer(const std::string& whom) {
    if (whom != userId_)
        return;
    isAsking_ = false;
    Refresh();
}

void FollowButton::OnFollowed(const std::string& whom, const int& follow) {
    if (whom != userId_)
        return;
    follow_ = follow;
    Refresh();
}

void FollowButton::OnFan(const std::string& whom) {
    // Adds the fan's part and keeps the user's own, so somebody already followed stays followed.
    // An unknown state stays unknown.
    if (whom == userId_ && follow_ >= 0)
        OnFollowed(whom, follow_ | MakingFriendProxy::FollowsUser);
}
