/*
 * Fills a list with one of four kinds of people, page by page, and puts each on a PersonRow. Show
 * and SortBy start over at once, while the two searches only set a time that PerFrame waits for.
 * Ask builds its request from the kind, owner or text, name and order kept here, so these must be
 * set before Begin. Its reply goes into pages_, from which ShowRow draws.
 */
#include "social/friends/PeopleList.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/ListRow.h"
#include "net/http/SharedCall.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/friends/PersonRow.h"

DESCRIBE(PeopleList, RelatedPeople)

// -- Whom it shows -------------------------------------------------------------------------------------------------

void PeopleList::Begin() {
    // Without this, PerFrame would begin again on every frame once the time is past. It also drops
    // a waiting search when Show or SortBy starts the list first.
    due_.reset();
    RelatedPeople::Begin();
}

void PeopleList::Show(Kind kind, const std::string& userId) {
    kind_ = kind;
    wanted_ = userId;
    // A name typed for the former list must not narrow the new one; order_ is kept.
    name_.clear();
    Begin();
}

void PeopleList::BeginSoon() {
    constexpr double pause = 0.5;
    // Each call moves the time on: keys at 0.0 and 0.3 seconds lead to one start at about 0.8, not
    // to two.
    due_ = Clock::Now() + pause;
}
void PeopleList::Search(const std::string& text) {
    kind_ = Found;
    wanted_ = text;
    BeginSoon();
}
void PeopleList::SearchIn(const std::string& name) {
    name_ = name;
    BeginSoon();
}

void PeopleList::SortBy(int order) {
    order_ = order;
    Begin();
}

void PeopleList::PerFrame() {
    if (due_ && Clock::Now() >= *due_)
        Begin();
    // The base's work rests while a start is pending, because kind_ and wanted_ may already
    // describe the new search while the rows are still the old ones.
    if (!due_)
        GrowingList::PerFrame();
}

// Each list has the two numbers under names of its own.
static Shared<FollowData> ReadPerson(PeopleList::Kind kind, const Json& row) {
    auto person = engine::FromJson<FollowData>(row);
    if (person && kind == PeopleList::Friends)
        person->is_online = row["online"].AsInt();
    if (person && kind == PeopleList::Found)
        person->follow = person->type;
    return person;
}

void PeopleList::Ask(const Callback<bool>& done) {
    constexpr int pageSize = 15;
    // Indexed by kind_, so the order has to match PeopleOpening::Kind: Friends, Follows, Fans,
    // Found.
    constexpr const char* paths[] = {PROTOCOLS::circle_friendListNew, PROTOCOLS::friendFollowList,
                                     PROTOCOLS::friendFansList, PROTOCOLS::userSearch};
    SharedCall::Form form{{"page", pages_.page + 1}, {"pageSize", pageSize}};
    if (kind_ != Friends)
        form[kind_ == Found ? "content" : "uid"] = wanted_;
    if (!name_.empty())
        form["nickname"] = name_;
    // The order outlives a change of list, so it is sent only where it applies.
    if (order_ != 0 && ListsWhomTheUserFollows())
        form["order_type"] = ToText(order_);
    auto take = [=, this](const Json& reply) {
        const Json& people = reply[kind_ == Found ? "user_list" : "friend"];
        auto rows = List<Shared<FollowData>>::Empty();
        for (const Json& row : people["list"].Items())
            rows.push_back(ReadPerson(kind_, row));
        pages_.Add(rows, people["total"].AsInt(), &FollowData::user_id);
        done(true);
    };
    SharedCall::Ask(
        paths[kind_], form, IfWanted(take), [=](const Json&) { done(false); }, Asking::Quiet);
}

void PeopleList::PutToTop(const std::string& userId) {
    auto done = [=, this](const Json&) {
        if (!ListsWhomTheUserFollows()) // the list may show others by now
            return;
        auto& rows = pages_.rows;
        auto person = std::ranges::find(rows, userId, [](const auto& row) { return row->user_id; });
        if (person == rows.end())
            return;
        // Brings the row to the front and moves those before it down by one: A B C with C pinned
        // becomes C A B. No page is asked for again.
        std::rotate(rows.begin(), person, person + 1);
        Refresh();
    };
    SharedCall::Ask(PROTOCOLS::friendFollowTop, {{"user_id_f", userId}, {"type", 1}},
                    Callback<Json>(this, done), &SharedCall::Ignore);
}

// -- Their rows ----------------------------------------------------------------------------------------------------

// Below the name: their newest post.
std::string PeopleList::More(const FollowData& person) const {
    // A search can match an id, so its results show that in place of a post.
    if (kind_ == Found)
        return "ID " + std::string(person.user_id);
    const auto& post = person.circle;
    if (!post || post->post_id.empty())
        return "";
    return Translated("[new post] ") + (post->album_url.empty() ? "" : Translated("[Image]")) +
           std::string(post->content);
}

void PeopleList::ShowRow(const Ref<engine::ListRow>& row, int index) {
    const FollowData& person = *pages_.rows[std::size_t(index)];
    row->SetThing(person.user_id); // friends leave the list, and those who are pinned go to its top
    // For friends, a follow of -1 makes the row hide its follow button, and they get the chat
    // button instead.
    row->Get<PersonRow>()->Show(
        {.id = person.user_id,
         .name = person.nickname,
         .avatar = person.avatar,
         .more = More(person),
         .isOnline = person.is_online == 1,
         .follow = kind_ == Friends ? -1 : person.follow,
         .source = kind_ == Found ? MakingFriendProxy::None : MakingFriendProxy::FansList,
         .canChat = kind_ == Friends,
         .canPin = ListsWhomTheUserFollows()});
}
