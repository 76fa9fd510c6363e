/*
 * Holds the rows of both tabs and, apart from them, the two unread counts, which are not the sum
 * of the rows. Pages of the server are merged by SetData, while what happens on the client goes
 * through Change, which notes the time, moves the count and reports it. Replies to questions older
 * than that time are outdated, and it is for the callers to ask IsOutdated before they hand one
 * over. Rows are shared and updated in place, so whoever holds one sees its newest state. News
 * goes right below the pinned rows.
 */
#include "social/inbox/MyMessageDataModel.h"

#include "core/events/MessageTypes.h"
#include "net/http/WebManager.h"

#include <algorithm>

DESCRIBE(MyMessageDataModel, brask::uikit::BaseModel)

using Row = MyMessageDataModel::Row;

MessagePageType MyMessageDataModel::TabOf(int kind) {
    bool isMessage =
        kind == int(MessageMineType::HaoYou) || kind == int(MessageMineType::MoShengRen);
    return isMessage ? MessagePageType::Messages : MessagePageType::Notifications;
}

// A number outside the enum has no name, so kinds that this client doesn't know are ignored.
static bool IsKind(int kind) { return !EnumName(MessageMineType(kind)).empty(); }

// Friends are told apart by their id, all else by kind alone. The brackets keep kind 10, as (10),
// from being taken for a user 10.
std::string MyMessageDataModel::Key(const JsonMessageMineList& row) {
    bool isFriend = row.type == int(MessageMineType::HaoYou);
    return isFriend ? std::string(row.user_id) : Format("({0})", row.type);
}

// -- What is known ------------------------------------------------------------------------------------------------

const List<Row>& MyMessageDataModel::Rows(MessagePageType tab) const {
    // Static, since a reference is returned and has to outlive the call.
    static const List<Row> none;
    auto* data = mMessagePageDic.Get(int(tab));
    return data ? data->list : none;
}

bool MyMessageDataModel::GetDataHave(MessagePageType tab) const {
    return mMessagePageDic.contains(int(tab));
}

bool MyMessageDataModel::IsComplete(MessagePageType tab) const {
    auto* data = mMessagePageDic.Get(int(tab));
    return data && int(data->list.size()) >= data->total;
}

Shared<JsonMessageMineData> MyMessageDataModel::GetMessData(MessagePageType tab, int startIndex,
                                                            int length) const {
    const auto& rows = Rows(tab);
    // Null tells the caller to ask the server. An empty tab that is complete gives an empty list
    // instead, or it would be asked for again and again.
    const bool isEmpty = startIndex == 0 && IsComplete(tab); // it is known that there are none
    if (startIndex >= int(rows.size()) && !isEmpty)
        return nullptr;
    auto data = Create<JsonMessageMineData>();
    auto first = rows.begin() + startIndex;
    // May be shorter than `length`: from 40 on, 45 rows give 5.
    data->list.assign(first, first + std::min(length, int(rows.end() - first)));
    data->total = mMessagePageDic.at(int(tab)).total;
    data->pageMax = mMessagePageDic.at(int(tab)).pageMax;
    return data;
}

// Looks only at rows that have been loaded, so null doesn't mean that the server has none.
Row MyMessageDataModel::Find(int kind, const std::string& userId) const {
    bool isFriend = kind == int(MessageMineType::HaoYou);
    for (const auto& row : Rows(TabOf(kind)))
        if (row->type == kind && (!isFriend || row->user_id == userId))
            return row;
    return nullptr;
}

// -- Pages of the server --------------------------------------------------------------------------------------------

// Rows that are known keep their places. New ones, and those whose last message is another, come to stand behind the one
// before them on the page. What should be on it and isn't there is gone.
void MyMessageDataModel::SetData(MessagePageType tab, const JsonMessageMineData& page) {
    constexpr double SameMoment = 10; // seconds: letters come with their writer's own time
    const int size = page.pageSize > 0 ? page.pageSize : PageSize;
    auto& data = mMessagePageDic[int(tab)];
    auto& rows = data.list;
    // Where the page begins, but not beyond what is known: page 3 with 20 rows each begins at 40,
    // or at 30 if there are only 30.
    const int first = std::min(std::max(page.page - 1, 0) * size, int(rows.size()));
    const bool hasAll = page.page == 1 && size >= int(rows.size());
    List<Row> there;
    for (const auto& row : page.list) {
        if (!row || !IsKind(row->type) || TabOf(row->type) != tab)
            continue;
        Row known = Find(row->type, row->user_id);
        // Has to be settled before the row is overwritten below. A known time of 1000 and a new
        // one of 1009 are the same message, 1010 is another. Of `sort` only matters whether the
        // row is pinned.
        const bool stays =
            known && std::abs(double(known->create_time) - double(row->create_time)) < SameMoment &&
            !known->sort == !row->sort;
        if (known)
            *known = *row;
        else
            known = row;
        // If A, B, C are known and the page brings B with a new message, then A and C, B is taken
        // out and put first, while A and C stay as they are.
        if (!stays) {
            rows.Remove(known);
            rows.insert(there.empty() ? rows.begin() + first
                                      : std::next(std::ranges::find(rows, there.back())),
                        known);
        }
        there.push_back(known);
    }
    // Only a first page with room for the whole list shows that a row is gone. One of 20 says
    // nothing about a row it lacks when 45 are known.
    if (hasAll)
        std::erase_if(rows,
                      [&](const Row& row) { return !row->isOnlyHere && !there.Contains(row); });
    const int count = int(rows.size());
    // On the last page the rows at hand are the total, whatever the server counts, and IsComplete
    // becomes true. An empty page counts as the last one.
    const bool isLast = page.page * size >= page.total || page.list.empty();
    data.total = isLast ? count : std::max(page.total, count);
    // Rounded up: 45 rows with 20 to a page make 64 / 20 = 3 pages.
    data.pageMax = (data.total + size - 1) / size;
    changed();
}

// -- What happens ---------------------------------------------------------------------------------------------------

bool MyMessageDataModel::IsOutdated() const { return changedAt_ > WebManager::AskedAt(); }
// To be called before a new question is asked: afterwards, the reply to that one would be thrown
// away too.
void MyMessageDataModel::Outdate() { changedAt_ = Clock::SinceStart(); }

void MyMessageDataModel::Change(const Row& row, int noread) {
    Outdate();
    // The tab's count moves by the difference: if a row with 3 unread is read, `more` is -3 and a
    // count of 5 becomes 2. It is held at 0 where count and rows disagree.
    int more = noread - std::exchange(row->noread, noread);
    int messages = Noread(MessagePageType::Messages);
    int notifications = Noread(MessagePageType::Notifications);
    (TabOf(row->type) == MessagePageType::Messages ? messages : notifications) += more;
    SetNoread(std::max(messages, 0), std::max(notifications, 0));
    changed();
}

void MyMessageDataModel::SetNoread(int messages, int notifications) {
    noread_ = {messages, notifications};
    // Not MessageNoread, which the controller answers with Refresh: that would lead back here
    // without end.
    Watcher::Dispatch(MessageTypes::MessageNoreadUpdate, messages, notifications);
}

// The first row with a `sort` of 0, or the end if all are pinned. This relies on pinned rows
// standing together at the top.
static auto BelowPinned(List<Row>& rows) {
    return std::ranges::find(rows, 0, [](const Row& each) { return each->sort; });
}

void MyMessageDataModel::UpdateMessData_NewsFeed(const Row& news) {
    if (!IsKind(news->type))
        return;
    auto tab = TabOf(news->type);
    auto row = Find(news->type, news->user_id);
    auto* data = mMessagePageDic.Get(int(tab));
    if (row) {
        // Taken out to be put in again below. It keeps its name, picture, pin and unread count; a
        // pinned row comes back as the last of the pinned ones.
        data->list.Remove(row);
        row->sub_type = news->sub_type;
        row->content = news->content;
        row->content_format = news->content_format;
        row->content_params = news->content_params;
        row->create_time = news->create_time;
        row->isfrom = news->isfrom;
    } else {
        row = news;
        if (data)
            ++data->total;
    }
    if (data) // null before the first page came, which will bring the row
        data->list.insert(BelowPinned(data->list), row);
    bool isOwn = row->type == int(MessageMineType::HaoYou) && news->isfrom != 1;
    // Adds 1 or nothing: what the user wrote, or what exists only here, isn't unread. If no page
    // has come yet the row is kept nowhere, but the tab's count still rises.
    Change(row, row->noread + (!news->isOnlyHere && !isOwn));
}

// The count stays the same, but replies under way become outdated and the change is reported.
void MyMessageDataModel::UpdateMessData(const Row& row) { Change(row, row->noread); }

void MyMessageDataModel::UpdateMessData_Top(const Row& row) {
    auto& rows = mMessagePageDic[int(TabOf(row->type))].list;
    if (!rows.Remove(row))
        return; // it was deleted meanwhile
    // `sort` has its new value by now: a pinned row goes above the other pinned ones, one let go
    // right below them.
    rows.insert(row->sort ? rows.begin() : BelowPinned(rows), row);
    Change(row, row->noread);
}

void MyMessageDataModel::UpdateMessData_Delete(const Row& row) {
    auto& data = mMessagePageDic[int(TabOf(row->type))];
    // Remove says whether the row was there, so deleting it twice lowers the total once.
    data.total -= data.list.Remove(row);
    Change(row, 0);
}

void MyMessageDataModel::Read(const Row& row) {
    // Without this, opening a chat that is already read would make replies under way outdated for
    // nothing.
    if (row->noread)
        Change(row, 0);
}

void MyMessageDataModel::LearnFrame(const std::string& userId, int vipLevel, int vipEnd) {
    auto& frame = frames[userId];
    frame.asked = Clock::SinceStart();
    const bool isSame = frame.level == vipLevel && frame.endTime == vipEnd;
    frame.level = vipLevel;
    frame.endTime = vipEnd;
    // `asked` is renewed each time, but the change is reported only if level or end differ from
    // what was known.
    if (!isSame)
        changed();
}
