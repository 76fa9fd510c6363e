/*
 * Keeps one list of lines in World for each pair of people, under a key that is the same from
 * either side, and tells the lines to a reader as the API does. Keep only stores a line and Bring
 * only sends one, so whoever wants both has to call both. How far somebody has read is in their
 * own inbox row, as a number of lines from the start.
 */
#include "localserver/Chats.h"

#include "localserver/Accounts.h"
#include "localserver/Inbox.h"
#include "localserver/Rooms.h"
#include "localserver/World.h"

static std::string KeyOf(const Account& one, const Account& other) {
    // Sorted as text, so "7" and "12" give "12 7" whoever comes first. The braces make std::minmax
    // return copies; with two plain arguments it would return references.
    auto [first, second] = std::minmax({one.Id(), other.Id()});
    return first + " " + second;
}

const Json& Chats::Between(const Account& one, const Account& other) {
    static const Json none = Json::Array();
    const Json* lines = World::Get().chats.Get(KeyOf(one, other));
    return lines ? *lines : none;
}

Json Chats::Keep(Account& from, Account& to, const Json& message) {
    Json kept = message;
    if (!kept.Has("message_id"))
        kept.Set("message_id", World::Get().NewMessageId());
    if (!kept.Has("create_time"))
        kept.Set("create_time", Now());
    kept.Set("from", from.Id());
    World::Get().chats[KeyOf(from, to)].Append(kept);
    Inbox::RowOf(from, to.Id());
    Inbox::RowOf(to, from.Id());
    return kept;
}

bool Chats::AreStrangers(const Account& reader, const std::string& partnerId) {
    return !reader.follows.Contains(partnerId);
}

// A gift can be taken once; see Messages.cpp.
static bool IsReceived(const Json& message, const Account& reader) {
    int kind = message["sub_type"].AsInt();
    // Kinds with nothing to take count as received from the start.
    bool isPresent = kind == Chats::Present || kind == Chats::Coins || kind == Chats::Diamonds;
    return !isPresent || !reader.kept["gifts"].Has(message["message_id"].AsText());
}

Json Chats::About(const Json& message, const Account& reader) {
    enum { FromFriend = 1, FromStranger };
    auto author = Accounts::ById(message["from"].AsText());
    int event = AreStrangers(reader, author->Id()) ? FromStranger : FromFriend;
    return Json::Object({{"message_id", message["message_id"]},
                         {"sub_type", message["sub_type"]},
                         {"master", Accounts::About(*author, Accounts::ById(reader.Id()))},
                         {"content", message["content"]},
                         {"content_format", ""},
                         {"content_params", Json::Array()},
                         {"extend", message["extend"]},
                         {"isfrom", int(author->Id() != reader.Id())},
                         {"received", int(IsReceived(message, reader))},
                         {"create_time", message["create_time"]},
                         {"title", message["content"]},
                         {"event_type", event}});
}

void Chats::Bring(const Account& to, const Json& message) {
    Json about = About(message, to);
    // The event is the event_type inside the message, so the two can't differ.
    Rooms::Get().Notify(to.Id(), about["event_type"].AsInt(), about);
}

int Chats::Unread(const Account& reader, const Account& partner) {
    auto row = reader.rows.find(partner.Id());
    const Json& lines = Between(reader, partner);
    int unread = 0;
    for (int i = row == reader.rows.end() ? 0 : row->second->read; i < int(lines.Size()); ++i)
        unread += lines[i]["from"].AsText() != reader.Id();
    return unread;
}

void Chats::SetRead(Account& reader, const Account& partner) {
    Inbox::RowOf(reader, partner.Id()).read = int(Between(reader, partner).Size());
}

void Chats::Delete(Account& reader, const Account& partner) {
    // Both people share the lines, so none is erased here. SetRead must come first, as gone is
    // copied from read.
    SetRead(reader, partner);
    InboxRow& row = Inbox::RowOf(reader, partner.Id());
    row.gone = row.read;
}
