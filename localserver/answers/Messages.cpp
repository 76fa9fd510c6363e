// Private messages. Clients bring theirs to each other over the game server, but for invitations and money: those come
// from here, and money is kept until the other takes it.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Chats.h"
#include "localserver/Goods.h"
#include "localserver/Reactions.h"
#include "localserver/World.h"

// What hangs on a photo or a film is an entry of the sender's album, of which clients tell the id alone or all. Null:
// there is no such one.
static Json AlbumEntry(const Account& owner, const std::string& extend) {
    // The text is an id unless it parses to an object: 17 is valid JSON as well, but no object,
    // and is taken as the id itself.
    auto told = Json::Parse(extend);
    std::string id = told && told->IsObject() ? (*told)["album_id"].AsText() : extend;
    for (const Json& entry : owner.kept["album"].Items())
        if (entry["album_id"].AsText() == id)
            return entry;
    return {};
}

// Money can be taken once, and so can goods, which are whose they are already.
Json BringPresent(Account& from, Account& to, Json message, const Json& present) {
    // Counted for each receiver, so gift-5 is unique only among the gifts of one person. The count
    // doesn't go back when gifts are taken.
    int number = to.kept["gift_count"].AsInt() + 1;
    const std::string id = "gift-" + ToText(number);
    Json gifts = to.kept["gifts"];
    to.kept.Set("gift_count", number);
    // The present lies under the id that the message gets, by which Take finds it. It is stored
    // before the message is brought, so it is there when the receiver hears of it.
    to.kept.Set("gifts", gifts.Set(id, present));
    message = Chats::Keep(from, to, message.Set("message_id", id));
    Chats::Bring(to, message);
    return message;
}

// Null means that nothing stands in the way. The missing receiver is checked first, because the
// other questions look into the account.
Json Unreachable(const Account& from, const Shared<Account>& to) {
    if (!to || to.Get() == &from)
        return Refuse("404", "There is nobody to read this");
    if (to->blocks.Contains(from.Id()))
        return Refuse("403", "They don't want messages from you");
    if (from.blocks.Contains(to->Id()))
        return Refuse("403", "You have blocked them");
    return {};
}

// Returns the kept message, or null if no money changed hands; then the refusal is in reply. The
// money leaves the sender before the present is made.
static Json HandOver(Account& from, Account& to, const Json& message, Json& reply) {
    int kind = message["sub_type"].AsInt();
    // An extend that can't be parsed has no count, and ends in the refusal below like a count of
    // 0.
    int count = Json::Parse(message["extend"].AsText()).value_or(Json())["count"].AsInt();
    if (count < 1)
        reply = Refuse("400", "There is nothing in it");
    else if (from.Take(reply, kind == Chats::Coins ? count : 0,
                       kind == Chats::Diamonds ? count : 0))
        return BringPresent(from, to, message, Json::Object({{"kind", kind}, {"count", count}}));
    return {};
}

static Json Send(const Question& question) {
    Account& from = *question.account;
    auto to = Accounts::ById(question["uid"]);
    if (Json objection = Unreachable(from, to); !objection.IsNull())
        return objection;
    int kind = engine::ToInt(question["sub_type"]);
    Json message = Json::Object(
        {{"sub_type", kind}, {"content", question["content"]}, {"extend", question["extend"]}});
    if (kind == Chats::Words && engine::Trim(question["content"]).empty())
        return Refuse("400", "There is nothing to read");
    if (kind == Chats::Photo || kind == Chats::Film) {
        Json entry = AlbumEntry(from, question["extend"]);
        if (entry.IsNull())
            return Refuse("404", "This isn't in your album");
        // Replaces what the client sent with the whole entry, so the message carries what the
        // album says even if only an id came.
        message.Set("extend", entry.Write());
    }
    Json reply = Json::Object();
    bool isMoney = kind == Chats::Coins || kind == Chats::Diamonds;
    // From here on message is the kept one, with its id and time. Null comes from HandOver, which
    // has put the reason into reply.
    message = isMoney ? HandOver(from, *to, message, reply) : Chats::Keep(from, *to, message);
    if (message.IsNull())
        return reply;
    Chats::SetRead(from, *to); // whoever answers has read
    // Money was brought by BringPresent already, so it isn't brought a second time here.
    if (kind == Chats::IntoTeam)
        Chats::Bring(*to, message);
    TakeBottle(from, *to);
    Reactions::To(kind == Chats::IntoTeam ? Reactions::IntoTeam : Reactions::Message,
                  {.by = from.Id(), .to = to->Id(), .about = question["extend"]});
    // The reply may hold what Take put into it, so these fields are added rather than a new reply
    // made.
    for (const char* field : {"message_id", "extend", "create_time"})
        reply.Set(field, message[field]);
    return reply;
}

static Json Take(const Question& question) {
    Account& user = *question.account;
    // The gift is taken out of the list before anything is paid, so a second question with the
    // same id is refused.
    Json gifts = user.kept["gifts"], left = Json::Object();
    Json gift = gifts[question["message_id"]];
    if (gift.IsNull())
        return Refuse("404", "It was taken already");
    for (auto [id, other] : gifts.Members())
        if (id != question["message_id"])
            left.Set(id, other);
    user.kept.Set("gifts", left);
    // Goods are only shown as a reward and not added, since they belong to the receiver by now.
    // Gifts without known goods are money.
    if (const Goods* goods = Goods::Find(gift["goods_id"].AsText()))
        return Json::Object({{"reward", RewardOf({{goods, 1}})}});
    int count = gift["count"].AsInt();
    bool isCoins = gift["kind"].AsInt() == Chats::Coins;
    Json reply =
        Json::Object({{"reward", Json::Object({{isCoins ? "reward_jb" : "reward_zs", count}})}});
    user.Give(reply, isCoins ? count : 0, isCoins ? 0 : count);
    return reply;
}

// The first page has the newest messages; in each the oldest comes first.
static Json ListChat(const Question& question) {
    Account& reader = *question.account;
    auto partner = Accounts::ById(question["uid"]);
    if (!partner || partner == question.account)
        return Refuse("404", "There is no such person");
    const Json& lines = Chats::Between(reader, *partner);
    auto row = reader.rows.find(partner->Id());
    // The number of lines at the beginning that the reader has deleted. Without a row nothing was
    // deleted.
    int gone = row == reader.rows.end() ? 0 : row->second->gone;
    int count = int(lines.Size());
    Json page = Page(question, count - gone,
                     [&](int i) { return Chats::About(lines[count - 1 - i], reader); });
    // The page came newest first, so it is turned round here. Only the order within the page
    // changes, not which lines are on it.
    Json oldestFirst = Json::Array();
    for (int i = int(page["list"].Size()) - 1; i >= 0; --i)
        oldestFirst.Append(page["list"][i]);
    page.Set("list", oldestFirst).Set("user", AboutPage(*partner, question.account));
    return Json::Object({{"message_list", page}});
}

// Listing a chat doesn't mark it as read; clients ask for that here. An unknown uid changes
// nothing and is no error.
static Json ReadChat(const Question& question) {
    if (auto partner = Accounts::ById(question["uid"]))
        Chats::SetRead(*question.account, *partner);
    return Json::Object();
}

const Answers::List messageAnswers = {
    {"message/messagePrivateObtain", &Take},
    {"message/messagePrivateSend", &Send},
    {"message/messagePrivateList", &ListChat},
    {"message/messagePrivateRead", &ReadChat},
};
