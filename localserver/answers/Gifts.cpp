// Gifts that people throw to each other: they cost what the designers' table says, and nothing when one has them.
#include "config/tables/BuiltInTables.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Inbox.h"
#include "localserver/Rooms.h"

// Lists the gifts and sends them, using up what the sender has before money is taken. SendGift
// checks the receiver, the number and the payment in turn, and then lowers the stored count and
// tells the receiver. ListGifts and SendGift both count through CountOwned, which also knows what
// people begin with.
constexpr const char* Owned = "gifts_owned"; // how many, by their ids

static int CountOwned(const Account& user, const std::string& id) {
    const std::string rose = "1"; // everybody begins with some
    // Asks whether there is an entry, not whether it is above 0: once the roses are used up, a
    // stored 0 keeps the first three from coming back.
    return user.kept[Owned].Has(id) ? user.kept[Owned][id].AsInt() : id == rose ? 3 : 0;
}

// One's own first.
static Json ListGifts(const Question& question) {
    std::vector<Json> gifts;
    const Json tables = BuiltInTables().value();
    for (Json gift : tables["vantor_gifts"].Items())
        gifts.push_back(
            gift.Set("gift_count", CountOwned(*question.account, gift["gifts_id"].AsText())));
    // Having any is what counts here, not how many.
    gifts = GreatestFirst(gifts, [](const Json& gift) { return gift["gift_count"].AsInt() > 0; });
    return Json::Object(
        {{"gifts_list", Page(question, int(gifts.size()), [&](int i) { return gifts[i]; })}});
}

// Who is in the room with them sees it come.
static void TellOf(const Json& gift, int number, const Account& from, Account& to) {
    const Rooms& rooms = Rooms::Get();
    const std::string room = rooms.RoomOf(from.Id());
    // Being in no room at all doesn't count as being together, hence the check for an empty one.
    if (!room.empty() && room == rooms.RoomOf(to.Id()))
        return;
    auto notice = Create<Notice>();
    notice->kind = Inbox::Functions;
    notice->user_id = from.Id();
    notice->type_desc = "gave you: " + gift["gifts_name"].AsText();
    if (number > 1)
        notice->type_desc += " x" + ToText(number);
    notice->content = Inbox::Summary(*notice);
    notice->album_url = gift["gifts_icon"].AsText();
    Inbox::Tell(to, notice);
}

static Json SendGift(const Question& question) {
    constexpr int most = 9999;
    Account& from = *question.account;
    const std::string id = question["gifts_id"], guide = "npc"; // who takes newcomers around
    bool isToGuide = question["uid"] == guide;
    auto to = Accounts::ById(question["uid"]);
    // The guide needs no account, so an objection is ignored for them, and the receiver may be
    // null from here on.
    if (Json objection = Unreachable(from, to); !isToGuide && !objection.IsNull())
        return objection;
    int number = Json(question["gifts_num"]).AsInt();
    if (number < 1 || number > most)
        return Refuse("400", "Nobody gives so many");
    const Json tables = BuiltInTables().value();
    for (const Json& gift : tables["vantor_gifts"].Items()) {
        if (gift["gifts_id"].AsText() != id)
            continue;
        // Sending 5 with 3 in store uses up the 3 and pays for 2.
        int own = std::min(number, CountOwned(from, id));
        // A long long, so that multiplying it by a price isn't done in int.
        long long paid = number - own;
        Json reply = Json::Object();
        // When the payment fails, the reply goes back at once, before the stored count is touched.
        if (!from.Take(reply, paid * gift["gifts_jb"].AsInt(), paid * gift["gifts_zs"].AsInt()))
            return reply;
        Json owned = from.kept[Owned];
        // Counted through CountOwned, so that the first rose given away stores 2 and not a number
        // below 0.
        from.kept.Set(Owned, owned.Set(id, CountOwned(from, id) - own));
        if (!isToGuide)
            TellOf(gift, number, from, *to);
        return reply.Set("accepter", isToGuide ? Json::Object({{"user_id", guide}})
                                               : Accounts::About(*to, question.account));
    }
    return Refuse("404", "No such gift");
}

const Answers::List giftAnswers = {
    {"gifts/giftsList", &ListGifts},
    {"gifts/giftsSend", &SendGift},
};
