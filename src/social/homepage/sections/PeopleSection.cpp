#include "social/homepage/sections/PeopleSection.h"

#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/ListRow.h"
#include "net/http/SharedCall.h"
#include "social/centre/LocationManager.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/friends/PersonRow.h"
#include "social/homepage/sections/UIFriendsHomePage_ShowList.h"
#include "util/MyMessageTool.h"

DESCRIBE(PeopleSection, GrowingList, FIELDS(fans))

void PeopleSection::Created() {
    GrowingList::Created();
    Watcher::On(MessageTypes::friendFollow, {this, &PeopleSection::OnFollowed});
}
void PeopleSection::Destroyed() {
    Watcher::Off(MessageTypes::friendFollow, {this, &PeopleSection::OnFollowed});
}

void PeopleSection::Ask(const Callback<bool>& done) {
    constexpr int pageLength = 20;
    const std::string& userId = ThisNode().GetAbove<UIFriendsHomePage_ShowList>()->UserId();
    auto take = [=, this](const Json& reply) {
        const Json& people = reply["friend"];
        pages_.Add(SharedCall::Rows<FollowData>(people["list"]), people["total"].AsInt(),
                   &FollowData::user_id);
        done(true);
    };
    SharedCall::Ask(
        fans ? PROTOCOLS::friendFansList : PROTOCOLS::friendFollowList,
        {{"uid", userId}, {"page", pages_.page + 1}, {"pageSize", pageLength}},
        IfWanted(Callback<Json>(take)), [=](const Json&) { done(false); }, Asking::Quiet);
}

// What the user calls them, when they were here, and how far away they are: "Grandma · 2 h ago · 3 km".
static std::string About(const FollowData& person) {
    std::string about = person.remark;
    auto add = [&](const std::string& more) {
        about += (about.empty() || more.empty() ? "" : " · ") + more;
    };
    if (person.is_online == 0 && person.last_time > 0)
        add(MyMessageTool::TimeShow(person.last_time));
    add(LocationManager::GetDistance(person.gps));
    return about;
}

void PeopleSection::ShowRow(const Ref<engine::ListRow>& row, int index) {
    const FollowData& person = *pages_.rows[std::size_t(index)];
    row->Get<PersonRow>()->Show({.id = person.user_id,
                                 .name = person.nickname,
                                 .avatar = person.avatar,
                                 .more = About(person),
                                 .isOnline = person.is_online == 1,
                                 .follow = person.follow});
}

void PeopleSection::OnFollowed(const std::string& whom, const int& follow) {
    auto person =
        std::ranges::find(pages_.rows, whom, [](const auto& row) { return row->user_id; });
    const bool isListed = person != pages_.rows.end();
    if (isListed)
        (*person)->follow = follow;
    const bool isOwn =
        !fans && ThisNode().GetAbove<UIFriendsHomePage_ShowList>()->UserId() == OwnId();
    if (!isOwn || isListed == MakingFriendProxy::IsFollowed(follow))
        return;
    if (isListed) {
        pages_.Shrink();
        AskAnew();
        return Refresh();
    }
    pages_ = {};
    Restart();
}
