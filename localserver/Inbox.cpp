/*
 * Keeps an account's notices and sends word of them, or of passing news, through Rooms. Tell()
 * stores a notice with the account and then notifies; Announce() builds one that lives for the
 * call alone, so it counts in no Unread(). Both stop early when the account blocks the person
 * behind it, and both shape what is sent with Message(). The row of a kind shares a map with the
 * rows of conversations, under the kind's number as text.
 */
#include "localserver/Inbox.h"

#include "localserver/Accounts.h"
#include "localserver/Rooms.h"
#include "localserver/World.h"

DESCRIBE(InboxRow, Record, FIELDS(sort, nodisturb, read, gone))
DESCRIBE(Notice, Record,
         FIELDS(kind, type, message_id, user_id, content, content_format, content_params, extend,
                type_desc, album_url, album_type, jb, zs, received, create_time, isRead))

InboxRow& Inbox::RowOf(Account& user, const std::string& key) {
    auto& row = user.rows[key];
    // The first question for a key makes its row, with its numbers at 0, so callers need not look
    // for it before.
    if (!row)
        row = Create<InboxRow>();
    return *row;
}

static Json Message(const Shared<Account>& by, const Notice& notice) {
    return Json::Object({{"message_id", notice.message_id},
                         {"master", by ? Accounts::About(*by, {}) : Json::Object()},
                         {"content", notice.content},
                         {"content_format", notice.content_format},
                         {"content_params", engine::ToJson(notice)["content_params"]},
                         {"extend", notice.extend},
                         {"isfrom", 1},
                         {"create_time", notice.create_time}});
}

// Without an account behind user_id the deed stands alone, with no name or space before it.
std::string Inbox::Summary(const Notice& notice) {
    std::string deed = notice.type_desc.empty() ? notice.content : notice.type_desc;
    auto by = Accounts::ById(notice.user_id);
    return by ? by->user_base["nickname"].AsText() + " " + deed : deed;
}

void Inbox::Tell(Account& user, const Shared<Notice>& notice) {
    if (user.blocks.Contains(notice->user_id))
        return;
    // The older one goes before the new one is added, so ten visits of one person count once in
    // Unread().
    if (notice->kind == Visits || notice->kind == Fans)
        std::erase_if(user.notices, [&](const auto& older) {
            return older->kind == notice->kind && older->user_id == notice->user_id;
        });
    notice->message_id = World::Get().NewMessageId();
    // A caller may set create_time beforehand, for something in the past; 0 means now.
    if (notice->create_time == 0)
        notice->create_time = Now();
    user.notices.push_back(notice);
    RowOf(user, ToText(notice->kind)).gone = 0;
    Json message = Message(Accounts::ById(notice->user_id), *notice);
    // The notice that was kept stays as it is; the sentence with the name goes into the message
    // alone.
    message.Set("content", Summary(*notice)).Set("sub_type", 0).Set("event_type", notice->kind);
    Rooms::Get().Notify(user.Id(), notice->kind, message);
}

void Inbox::Announce(const Account& user, News news, const Account& by, const std::string& format,
                     const Json& extend) {
    constexpr int newsFeed = 10;
    if (user.blocks.Contains(by.Id()))
        return;
    Notice notice;
    notice.message_id = World::Get().NewMessageId();
    notice.content_format = format;
    notice.content_params.push_back(by.user_base["nickname"].AsText());
    // What is sent has a text here, so an object, such as that of WayTo(), is written out as JSON.
    notice.extend = extend.IsText() ? extend.AsText() : extend.Write();
    notice.create_time = Now();
    Json message = Message(Accounts::ById(by.Id()), notice);
    Rooms::Get().Notify(user.Id(), newsFeed,
                        message.Set("sub_type", int(news)).Set("event_type", newsFeed));
}

void Inbox::Announce(const Account& user, News news, const Account& by, const std::string& format,
                     const Room& room) {
    Announce(user, news, by, format, WayTo(room));
}

Json Inbox::WayTo(const Room& room) {
    return Json::Object({{"room_id", room.room_id},
                         {"room_id_origin", room.room_id},
                         {"room_name", room.room_name},
                         {"room_icon", room.room_icon}});
}

int Inbox::Unread(const Account& user, Kind kind) {
    return int(std::ranges::count_if(
        user.notices, [&](const auto& notice) { return notice->kind == kind && !notice->isRead; }));
}

void Inbox::SetRead(Account& user, Kind kind) {
    for (const auto& notice : user.notices)
        if (notice->kind == kind)
            notice->isRead = true;
}
