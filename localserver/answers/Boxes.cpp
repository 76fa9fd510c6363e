// Boxes: surprise boxes. One of them never ends; the other is a shelf that each user empties once.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Goods.h"

// Sells surprise boxes for diamonds and prizes off a shelf for coins; "activity_id" says which is
// meant. What a user won is kept in the account as text with the prizes' ids, one record for each
// of the two, and from it come the marks, the shelf's price and the coins for repeats. Draw
// chooses prizes by a running count and not by chance, takes the payment, and only then hands over
// and records.
constexpr const char* Shelf = "6"; // the activity
constexpr int One = 15, Ten = 120; // diamonds for so many boxes
constexpr int Known = 20;          // coins in place of what one has

static Json Prizes() { return Answers::Read("activity/blindboxEnter").value()["prizes"]; }
// The numbers of what came out of the boxes, or off the shelf.
static const char* KeptAs(const Question& question) {
    // Two records, so that a prize from a box doesn't count as taken off the shelf.
    return question["activity_id"] == Shelf ? "shelf_prizes" : "box_prizes";
}
static std::string Won(const Question& question) {
    return question.account->kept[KeptAs(question)].AsText();
}
// Commas on both sides make the match exact: id 1 isn't found in ",11,".
static bool Has(const std::string& won, const Json& prize) {
    return won.contains("," + prize["blind_box_id"].AsText() + ",");
}
// Each prize from the shelf makes the next one dearer.
static int PriceOfNext(const Question& question) {
    std::string won = Won(question);
    // Each prize is written with two commas, so ",3,,7," has four and stands for two prizes: the
    // next costs 60 + 20 = 80.
    return 60 + 10 * int(std::ranges::count(won, ',') / 2);
}

static Json Enter(const Question& question) {
    bool isShelf = question["activity_id"] == Shelf;
    Json list = Json::Array();
    // Only the shelf marks prizes as drawn; in the boxes they can come again.
    for (Json prize : Prizes().Items())
        list.Append(prize.Set("blind_box_draw", int(isShelf && Has(Won(question), prize))));
    return Json::Object({{"blind_box", Json::Object({{"type", isShelf ? "jb" : "zs"},
                                                     {"one", isShelf ? PriceOfNext(question) : One},
                                                     {"ten", Ten},
                                                     {"list", list}})}});
}

static Json Draw(const Question& question) {
    bool isShelf = question["activity_id"] == Shelf, isTen = question["type"] == "2" && !isShelf;
    Account& user = *question.account;
    const Json prizes = Prizes();
    std::string won = Won(question);
    int opened = user.kept["boxes"].AsInt(), coins = 0;
    Json list = Json::Array();
    for (int i = 0; int(list.Size()) < (isTen ? 10 : 1) && i < int(prizes.Size()); ++i) {
        // Starts at the running count and goes on in steps of five, round the list: with 12 prizes
        // and a count of 4, it takes places 4, 9 and 2.
        Json prize = prizes[std::size_t(opened + i * 5) % prizes.Size()];
        // A prize already taken is passed over, and the loop looks on until it has one or has made
        // as many tries as there are prizes.
        if (isShelf && Has(won, prize))
            continue;
        if (Has(won, prize)) { // what one has becomes coins
            prize.Set("exchange_jb", Known);
            coins += Known;
        }
        list.Append(prize);
    }
    if (list.Size() == 0)
        return Refuse("110150", "All of it is yours");
    Json reply = Json::Object({{"list", list}});
    // Nothing is recorded before this, so when the payment fails the prizes and the count stay as
    // they were.
    if (isShelf ? !user.Take(reply, PriceOfNext(question), 0)
                : !user.Take(reply, 0, isTen ? Ten : One))
        return reply;
    // The text grows along the way, so a prize that comes twice among ten goes into the bag once.
    for (const Json& prize : list.Items())
        if (!Has(won, prize)) {
            won += "," + prize["blind_box_id"].AsText() + ",";
            PutIntoBag(user, Json::Object({{"bag_type", InBag::Things},
                                           {"item_id", "box-" + prize["blind_box_id"].AsText()},
                                           {"item_name", prize["blind_box_name"]},
                                           {"item_icon", prize["blind_box_icon"]},
                                           {"item_desc", "It was in a surprise box"}}));
        }
    user.kept.Set(KeptAs(question), won);
    // Goes up by one for ten boxes too, and is shared by boxes and shelf.
    user.kept.Set("boxes", opened + 1);
    if (coins > 0)
        user.Give(reply, coins, 0);
    // Must follow the storing of what was won, since the shelf's next price is counted from that.
    reply.Set("one", ToText(isShelf ? PriceOfNext(question) : One));
    return reply;
}

// Also the offer of the shop.
static Json ListActivities(const Question&) {
    const Json offer = AboutOffer();
    Json list = Json::Array();
    const Json file = Answers::Read("activity/activityList").value();
    // Only activities of type 5 get the offer's dates and details; the others go out as stored.
    for (Json activity : file["activity_list"].Items()) {
        if (activity["activity_type"].AsText() == "5")
            activity.Set("activity_edate", offer["activity_edate"])
                .Set("activity_extend", offer["activity_extend"]);
        list.Append(activity);
    }
    return Json::Object({{"activity_list", list}});
}

const Answers::List boxAnswers = {{"activity/activityList", &ListActivities},
                                  {"activity/blindboxEnter", &Enter},
                                  {"activity/blindboxDraw", &Draw}};
