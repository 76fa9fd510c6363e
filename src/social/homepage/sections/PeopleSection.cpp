/*
 * Fills a list with the people somebody follows or, with fans set, with those who follow them. Ask
 * fetches the next page for the user named by the UIFriendsHomePage_ShowList above and adds its
 * rows to pages_; ShowRow then draws one person of pages_ per row. The section must stand below
 * such a list, since Whose uses it without a test.
 */
#include "social/homepage/sections/PeopleSection.h"

#include "engine/controls/ListRow.h"
#include "net/http/SharedCall.h"
#include "social/centre/LocationManager.h"
#include "social/friends/PersonRow.h"
#include "social/homepage/sections/UIFriendsHomePage_ShowList.h"
#include "util/DotBetween.h"
#include "util/MyMessageTool.h"

DESCRIBE(PeopleSection, RelatedPeople, FIELDS(fans))

std::string PeopleSection::Whose() const {
    return ThisNode().GetAbove<UIFriendsHomePage_ShowList>()->UserId();
}

void PeopleSection::Ask(const Callback<bool>& done) {
    constexpr int pageLength = 20;
    // Rows go into pages_ before done(true), so that whoever is told finds them there. A failed
    // call adds nothing and only reports false.
    auto take = [=, this](const Json& reply) {
        const Json& people = reply["friend"];
        pages_.Add(SharedCall::Rows<FollowData>(people["list"]), people["total"].AsInt(),
                   &FollowData::user_id);
        done(true);
    };
    SharedCall::Ask(
        fans ? PROTOCOLS::friendFansList : PROTOCOLS::friendFollowList,
        {{"uid", Whose()}, {"page", pages_.page + 1}, {"pageSize", pageLength}}, IfWanted(take),
        [=](const Json&) { done(false); }, Asking::Quiet);
}

// What the user calls them, when they were here, and how far away they are: "Grandma · 2 h ago · 3 km".
static std::string About(const FollowData& person) {
    std::string about = person.remark;
    // Only somebody offline with a known time gets one: is_online 1 or last_time 0 leaves it out.
    if (person.is_online == 0 && person.last_time > 0)
        about = DotBetween(about, MyMessageTool::TimeShow(person.last_time));
    return DotBetween(about, LocationManager::GetDistance(person.gps));
}

void PeopleSection::ShowRow(const Ref<engine::ListRow>& row, int index) {
    const FollowData& person = *pages_.rows[std::size_t(index)];
    row->SetThing(person.user_id);
    row->Get<PersonRow>()->Show({.id = person.user_id,
                                 .name = person.nickname,
                                 .avatar = person.avatar,
                                 .more = About(person),
                                 .isOnline = person.is_online == 1,
                                 .follow = person.follow});
}
