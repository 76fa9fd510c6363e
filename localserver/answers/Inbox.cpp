// The inbox: a row for each conversation and for each kind of notices, and the lists behind them.
#include "localserver/Inbox.h"

#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Chats.h"
#include "localserver/World.h"

// Builds the inbox anew for every question from what the account holds, and stores no finished
// list. A conversation is found through the user's rows, keyed by the partner's id, while notices
// lie in one list and share a row for each kind, keyed by the kind's number as text, as this key
// is. A row keeps only what was done with it: put to the top, muted or gone. The list and the
// unread counts are made from the same rows, so they agree. Whatever changes a row first looks it
// up through Wanted, and rewards are marked as received on the notice itself.
static const std::string strangersRow = ToText(int(Inbox::Strangers));

// With whom the user has written, and not deleted it since: the newest first.
static std::vector<Shared<Account>> Partners(const Account& user, bool areStrangers) {
    // Goes through the user's rows, so a chat for which there is no row isn't found here. Rows
    // whose key is no account, or is on the other side of the friends and strangers divide, are
    // skipped.
    std::vector<Shared<Account>> partners;
    // In a conversation's row, gone is a number of lines, not a flag: a chat of 12 lines with gone
    // at 12 stays hidden, and the 13th line brings it back. It also means that whoever passes has
    // a last line, on which the sorting below and LastWith rely.
    for (const auto& [id, row] : user.rows)
        if (auto partner =
                Chats::AreStrangers(user, id) == areStrangers ? Accounts::ById(id) : nullptr)
            if (int(Chats::Between(user, *partner).Size()) > row->gone)
                partners.push_back(partner);
    return GreatestFirst(partners, [&](const auto& partner) {
        const Json& lines = Chats::Between(user, *partner);
        return lines[lines.Size() - 1]["create_time"].AsInt();
    });
}

// Needs a chat with at least one line, which Partners sees to. The line is told through
// Chats::About, from the side of the user who reads.
static Json LastWith(const Account& user, const Account& partner) {
    const Json& lines = Chats::Between(user, partner);
    Json last = Chats::About(lines[lines.Size() - 1], user);
    static const std::map<int, const char*> others = {
        {Chats::Present, "A gift"},       {Chats::RoomInvitation, "Come along!"},
        {Chats::Coins, "A gift"},         {Chats::Diamonds, "A gift"},
        {Chats::IntoTeam, "Come along!"}, {Chats::Photo, "A photo"},
        {Chats::Film, "A film"}};
    auto other = others.find(last["sub_type"].AsInt());
    if (last["content"].AsText().empty() && other != others.end())
        last.Set("content", other->second);
    return last;
}

// Makes the fields that both sorts of rows have in common; title and noread are left to the
// callers. The key goes out as user_id, even if it is the number of a kind.
static Json Row(const Account& user, Inbox::Kind kind, const std::string& key, const Json& last) {
    // Looks without adding anything: who has no row yet gets the defaults of InboxRow.
    auto found = user.rows.find(key);
    const InboxRow row = found == user.rows.end() ? InboxRow() : *found->second;
    Json about = Json::Object({{"type", int(kind)},
                               {"user_id", key},
                               {"icon_url", ""},
                               {"is_online", 0},
                               {"sort", row.sort},
                               {"nodisturb", row.nodisturb}});
    for (const char* field : {"sub_type", "content", "content_format", "content_params",
                              "create_time", "isfrom", "received"})
        about.Set(field, last[field]);
    return about;
}

static int Unread(const Account& user, const std::vector<Shared<Account>>& partners) {
    int unread = 0;
    for (const auto& partner : partners)
        unread += Chats::Unread(user, *partner);
    return unread;
}

// Friends get a row each, but all strangers share one. That one shows the last line of whoever
// wrote or was written to latest, and its noread is the sum over all of them: with 2 and 3 unread
// it says 5.
static Json ConversationRows(const Account& user) {
    Json rows = Json::Array();
    for (const auto& friend_ : Partners(user, false)) {
        Json about = Accounts::About(*friend_, {});
        rows.Append(Row(user, Inbox::Friend, friend_->Id(), LastWith(user, *friend_))
                        .Set("title", about["nickname"])
                        .Set("icon_url", about["avatar"])
                        .Set("is_online", about["is_online"])
                        .Set("noread", Chats::Unread(user, *friend_)));
    }
    // Partners sorts the newest first, so front() is the latest. It must not be called when there
    // are no strangers.
    if (auto strangers = Partners(user, true); !strangers.empty())
        rows.Append(Row(user, Inbox::Strangers, strangersRow, LastWith(user, *strangers.front()))
                        .Set("title", "Strangers")
                        .Set("noread", Unread(user, strangers)));
    return rows;
}

// A kind gets a row only if there is a notice of it and the row isn't gone. Here gone is a plain
// flag, unlike in conversations.
static Json NoticeRows(const Account& user) {
    static const std::map<Inbox::Kind, const char*> titles = {
        {Inbox::Visits, "Visitors"},      {Inbox::Fans, "Fans"},
        {Inbox::Interactions, "For you"}, {Inbox::Activities, "What's on"},
        {Inbox::System, "System"},        {Inbox::Functions, "Rewards"}};
    Json rows = Json::Array();
    for (const auto& [kind, title] : titles) {
        auto isOfIt = [&](const auto& notice) { return notice->kind == kind; };
        // Searches from the back, where the newest notices are, as Notices does too.
        auto last = std::find_if(user.notices.rbegin(), user.notices.rend(), isOfIt);
        auto row = user.rows.find(ToText(int(kind)));
        // isfrom is set beforehand because Row copies it from there. Content and sub_type are set
        // afterwards, over what Row took from the notice.
        if (last != user.notices.rend() && (row == user.rows.end() || !row->second->gone))
            rows.Append(Row(user, kind, ToText(int(kind)), engine::ToJson(*last).Set("isfrom", 1))
                            .Set("content", Inbox::Summary(**last))
                            .Set("sub_type", 0)
                            .Set("title", title)
                            .Set("noread", Inbox::Unread(user, kind)));
    }
    return rows;
}

// Those that were put to the top, and then the newest first.
static Json Mine(const Question& question) {
    // Only source 2 asks for notices; with any other value the conversations are listed.
    enum Tab { Messages = 1, Notifications };
    const Json all = engine::ToInt(question["source"]) == Notifications
                         ? NoticeRows(*question.account)
                         : ConversationRows(*question.account);
    // Pairs compare their first part first: a row with sort 1 from time 100 comes before one with
    // sort 0 from time 900. The time decides only between rows with the same sort.
    auto rows =
        GreatestFirst(std::vector(all.Items().begin(), all.Items().end()), [](const Json& row) {
            return std::pair(row["sort"].AsInt(), row["create_time"].AsInt());
        });
    return Json::Object(
        {{"message_list", Page(question, int(rows.size()), [&](int i) { return rows[i]; })}});
}

// Adds up noread over the rows that Mine would list, so conversations and kinds of notices that
// are hidden there don't count here either.
static Json CountUnread(const Question& question) {
    auto sum = [](const Json& rows) {
        int unread = 0;
        for (const Json& row : rows.Items())
            unread += row["noread"].AsInt();
        return unread;
    };
    const Account& user = *question.account;
    return Json::Object({{"msg_noread", sum(ConversationRows(user))},
                         {"msg_noread_notifications", sum(NoticeRows(user))}});
}

static Json CountUnreadOfFeed(const Question& question) {
    return Json::Object(
        {{"msg_noread_circle", Inbox::Unread(*question.account, Inbox::Interactions)}});
}

// -- What people do with their rows --------------------------------------------------------------------------

// None when there is no such row. People have one before anybody has written.
static InboxRow* Wanted(const Question& question) {
    // When muting, type says on or off and can't tell the kind of row, so the path decides and uid
    // is the key. The path must stay the same as in the table at the end.
    auto& rows = question.account->rows;
    bool isFriend = question["type"] == "1" || question.path == "message/messageNodisturb";
    std::string key = isFriend ? question["uid"] : question["type"];
    // The row of the strangers and that of anybody with an account come from RowOf. Notices have
    // theirs looked up only, and null makes the callers refuse.
    if (key == strangersRow || (isFriend && Accounts::ById(key)))
        return &Inbox::RowOf(*question.account, key);
    auto row = rows.find(key);
    return row == rows.end() ? nullptr : row->second.Get();
}

static Json Pin(const Question& question) {
    InboxRow* row = Wanted(question);
    if (!row)
        return Refuse("404", "There is no such conversation");
    // Sort is 1 or 0, which Mine puts before the time. Any sub_type but 1 takes the row down
    // again.
    row->sort = question["sub_type"] == "1";
    return Json::Object();
}

static Json Mute(const Question& question) {
    InboxRow* row = Wanted(question);
    if (!row)
        return Refuse("404", "There is no such conversation");
    row->nodisturb = question["type"] == "1";
    return Json::Object();
}

// Partners hands over a list of its own, so deleting while going through it doesn't disturb the
// loop.
static Json ClearStrangers(const Question& question) {
    for (const auto& partner : Partners(*question.account, true))
        Chats::Delete(*question.account, *partner);
    return Json::Object();
}

// An unknown uid is answered like a deletion that worked.
static Json DeleteConversation(const Question& question) {
    if (auto partner = Accounts::ById(question["uid"]))
        Chats::Delete(*question.account, *partner);
    return Json::Object();
}

// Conversations must branch off before gone is set to 1 below: for them this would mean one
// deleted line, and a longer chat would stay in the list.
static Json DeleteRow(const Question& question) {
    int kind = engine::ToInt(question["type"]);
    if (kind == Inbox::Friend)
        return DeleteConversation(question);
    if (kind == Inbox::Strangers)
        return ClearStrangers(question);
    InboxRow* row = Wanted(question);
    if (!row)
        return Refuse("404", "There are no such notices");
    row->gone = 1;
    Inbox::SetRead(*question.account, Inbox::Kind(kind));
    return Json::Object();
}

// Lists one by one those whom ConversationRows puts together in a single row. Unlike with notices,
// listing them doesn't mark anything as read.
static Json ListStrangers(const Question& question) {
    const Account& user = *question.account;
    auto strangers = Partners(user, true);
    Json page = Page(question, int(strangers.size()), [&](int i) {
        Json last = LastWith(user, *strangers[i]);
        return Json::Object({{"create_time", last["create_time"]},
                             {"master", Accounts::About(*strangers[i], question.account)},
                             {"content", last["content"]},
                             {"extend", last["extend"]},
                             {"noread", Chats::Unread(user, *strangers[i])}});
    });
    return Json::Object({{"stranger_list", page}});
}

// -- Notices -------------------------------------------------------------------------------------------------

// The newest first. Whoever lists them has read them.
static Json Notices(const Question& question, Inbox::Kind kind, const char* name) {
    Account& user = *question.account;
    std::vector<Shared<Notice>> wanted;
    // From the back, so that the newest come first.
    for (int i = int(user.notices.size()) - 1; i >= 0; --i)
        if (user.notices[i]->kind == kind)
            wanted.push_back(user.notices[i]);
    Json page = Page(question, int(wanted.size()), [&](int i) {
        const Notice& notice = *wanted[i];
        Json about = engine::ToJson(wanted[i]);
        about.Set("id", notice.message_id);
        about.Set("reward", Json::Object({{"jb", notice.jb}, {"zs", notice.zs}}));
        // Notices whose user_id belongs to no account are told without master and follow.
        if (auto by = Accounts::ById(notice.user_id)) {
            Json master = Accounts::About(*by, question.account);
            about.Set("follow", master["follow"]).Set("master", master);
        }
        return about;
    });
    // Comes after the page is made, so that the page is built from the notices as they were
    // before. It is given the kind alone: notices on later pages count as read too.
    Inbox::SetRead(user, kind);
    return Json::Object({{name, page}});
}
static Json Visitors(const Question& q) { return Notices(q, Inbox::Visits, "visitor_list"); }
static Json Fans(const Question& q) { return Notices(q, Inbox::Fans, "fans_list"); }
static Json Interactions(const Question& q) {
    return Notices(q, Inbox::Interactions, "message_list");
}
static Json FromMakers(const Question& question) {
    // A number outside the range from Activities to Functions becomes the nearer end of it, so the
    // cast below gets a number within the range.
    int kind =
        std::clamp<int>(engine::ToInt(question["type"]), Inbox::Activities, Inbox::Functions);
    return Notices(question, Inbox::Kind(kind), "message_list");
}

// Adds up what all wanted notices bring and gives it in one go: one with 10 coins and one with 5
// diamonds make a single reward of 10 and 5. Only notices of the kind Functions count.
static Json Receive(const Question& question, const std::function<bool(const Notice&)>& isWanted) {
    int coins = 0, diamonds = 0;
    for (const auto& notice : question.account->notices)
        if (notice->kind == Inbox::Functions && !notice->received && isWanted(*notice)) {
            // Marked while counting, so asking again finds nothing and is refused instead of paid
            // twice.
            notice->received = 1;
            coins += notice->jb;
            diamonds += notice->zs;
        }
    if (!coins && !diamonds)
        return Refuse("404", "There is nothing left to take");
    Json reply =
        Json::Object({{"reward", Json::Object({{"reward_jb", coins}, {"reward_zs", diamonds}})}});
    question.account->Give(reply, coins, diamonds);
    return reply;
}
// If the id belongs to a notice of another kind, or to one that was received, the sum stays at
// zero and Receive refuses.
static Json ReceiveOne(const Question& question) {
    return Receive(question,
                   [&](const Notice& n) { return n.message_id == question["message_id"]; });
}
static Json ReceiveAll(const Question& question) {
    return Receive(question, [](const Notice&) { return true; });
}

const Answers::List inboxAnswers = {
    {"message/messageMine", &Mine},
    {"message/messageNoread", &CountUnread},
    {"message/messageNoreadCircle", &CountUnreadOfFeed},
    {"message/messageTop", &Pin},
    {"message/messageNodisturb", &Mute},
    {"message/messageHomeDelete", &DeleteRow},
    {"message/messageStrangerList", &ListStrangers},
    {"message/messageStrangerClear", &ClearStrangers},
    {"message/messageStrangerDelete", &DeleteConversation},
    {"message/messageVisitorList", &Visitors},
    {"message/messageFansList", &Fans},
    {"message/messageCircleList", &Interactions},
    {"message/messageSystemList", &FromMakers},
    {"message/messageRewardReceiveSingle", &ReceiveOne},
    {"message/messageRewardReceiveBatch", &ReceiveAll},
};
