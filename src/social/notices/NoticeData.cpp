/*
 * Works out the text, day and time of a notice, and joins a freshly fetched first page with the
 * rows already known.
 */
#include "social/notices/NoticeData.h"

#include "chat/messages/ChatText.h"
#include "config/account/ServerNow.h"
#include "core/util/DateTime.h"
#include "util/GameTool.h"
#include "util/ShownDate.h"

DESCRIBE(NoticeReward, Record, FIELDS(jb, zs))
DESCRIBE(NoticeData, Record,
         FIELDS(message_id, type, master, follow, create_time, content, content_format,
                content_params, extend, noread, type_desc, album_url, album_type, received, reward))

std::string NoticeData::Words() const {
    return ChatText::Notice(content, content_format, content_params);
}

NoticeData::Day NoticeData::WhichDay() const {
    using std::chrono::days, std::chrono::floor;
    // Calendar days are compared, not spans of 24 hours: at 00:10 a notice from 23:50 is already
    // from yesterday. A time ahead of the server's counts as today.
    auto ago = floor<days>(LocalTime(ServerNow())) - floor<days>(LocalTime(create_time));
    return ago <= days(0) ? Day::Today : ago == days(1) ? Day::Yesterday : Day::Earlier;
}

std::string NoticeData::When() const {
    switch (WhichDay()) {
    case Day::Today: return GameTool::TimeOffsetShow(create_time, ServerNow());
    case Day::Yesterday: return FormatDate(LocalTime(create_time), "HH:mm");
    // A missing time, 0, ends up here as an earlier day and gives no text instead of a date in
    // 1970.
    default: return create_time > 0 ? ShownDate(create_time) : "";
    }
}

// The last row of the new page is looked up among the old ones, and what followed it is appended.
// With 60 old rows and one new on top, the new page ends at old row 19, so 20 to 60 follow and
// make 61. If it isn't found, or the sum exceeds the total, only the new page stays.
void NoticePages::Renew(const List<Shared<NoticeData>>& first, int total) {
    auto before = std::exchange(rows, List<Shared<NoticeData>>::Empty());
    Add(first, total);
    if (!rows.empty()) {
        auto last = std::ranges::find_if(
            before, [&](const auto& row) { return row->message_id == rows.back()->message_id; });
        if (last != before.end()) {
            const auto anew = rows;
            Add({std::next(last), before.end()}, total);
            if (int(rows.size()) > total) // some of them have gone
                rows = anew;
        }
    }
    // Those that moved on come once more with the next page, which leaves them out.
    page = std::max(1, int(rows.size()) / Rows);
    passed_ = page * Rows;
    isComplete = int(rows.size()) >= total;
}
