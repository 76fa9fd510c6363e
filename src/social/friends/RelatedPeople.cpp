#include "social/friends/RelatedPeople.h"

#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/homepage/FriendsHomePageDataModel.h"

DESCRIBE(RelatedPeople, GrowingList)

void RelatedPeople::Created() {
    GrowingList::Created();
    Watcher::On(MessageTypes::friendFollow, {this, &RelatedPeople::OnFollowed});
    Watcher::On(MakingFriendProxy::NewFan, {this, &RelatedPeople::OnFan});
    Watcher::On(FriendsHomePageProxy::Told, {this, &RelatedPeople::OnTold});
}

bool RelatedPeople::ListsWhomTheUserFollows() const {
    return Lists() == Follows && Whose() == OwnId();
}

void RelatedPeople::Begin() {
    pages_ = {};
    Restart();
}

Shared<FollowData> RelatedPeople::RowOf(const std::string& userId) const {
    auto row = std::ranges::find(pages_.rows, userId, [](const auto& one) { return one->user_id; });
    return row == pages_.rows.end() ? nullptr : *row;
}

// On the pages that lie over the list the user may follow others and let some go.
void RelatedPeople::OnFollowed(const std::string& whom, const int& follow) {
    AskAnew();
    const auto person = RowOf(whom);
    if (person)
        person->follow = follow;
    const bool isFollowed = MakingFriendProxy::IsFollowed(follow);
    if (Lists() == Fans && Whose() == whom) { // the user joins or leaves their fans
        if (isFollowed != bool(RowOf(OwnId())))
            isFollowed ? LookForMore() : Remove(OwnId());
        return;
    }
    if (Lists() != Friends && !ListsWhomTheUserFollows())
        return;
    const bool belongs = Lists() == Friends ? MakingFriendProxy::AreFriends(follow) : isFollowed;
    if (bool(person) == belongs)
        return;
    if (belongs)
        return Begin();
    Remove(Lists() == Friends ? whom : ""); // in other lists the row stays, to follow them again
}

void RelatedPeople::OnFan(const std::string& whom) {
    AskAnew();
    const auto person = RowOf(whom);
    if (person)
        person->follow |= MakingFriendProxy::FollowsUser;
    const bool isOneMore =
        Lists() == Friends || (Lists() == Fans && Whose() == OwnId())
            ? !person
            : Lists() == Follows && Whose() == whom && !RowOf(OwnId()); // they now follow the user
    if (isOneMore)
        LookForMore();
}

void RelatedPeople::OnTold(const std::string& whom, const std::string& name,
                           const std::string& head) {
    if (const auto person = RowOf(whom)) { // whose row hears it, too
        person->nickname = name;
        person->avatar = head;
    }
}

// The server's list is shorter, whether the row stays here or not.
void RelatedPeople::Remove(const std::string& userId) {
    std::erase_if(pages_.rows, [&](const auto& one) { return one->user_id == userId; });
    pages_.Shrink();
    AskAnew();
    Refresh();
}

// Asks for what is new on the server; the rows in sight stay where they are.
void RelatedPeople::LookForMore() {
    pages_.Grow();
    AskAnew();
    Refresh();
}
