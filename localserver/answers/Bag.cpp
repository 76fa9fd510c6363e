// What users have in their bags. Everybody begins with replies/bag/bagList.json.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"

#include <algorithm>

// Keeps each user's bag as a list of rows under "bag" in the account, and answers the requests
// that list, use, give and take what is in it. Reading goes through Bag, which falls back to the
// starting list as long as nothing was written. Changes rebuild the list row by row and then store
// it whole. Giving and taking know a thing by its "bag_type" and "item_id", while a click means
// one row by its "bag_id".
constexpr int Lasts = 2, Present = 3; // an "item_count_type"; others are used up

// Falling back stores nothing: the account gets a list of its own with the first change.
static Json Bag(const Account& user) {
    return user.kept.Has("bag") ? user.kept["bag"]
                                : Answers::Read("bag/bagList").value()["bag_list"]["list"];
}

// Adds one for each call, whatever count the thing carries. A row that is there already is counted
// up, but one that lasts stays as it is.
void PutIntoBag(Account& user, const Json& thing) {
    Json things = Json::Array();
    bool isKnown = false;
    int highest = 0;
    for (Json one : Bag(user).Items()) {
        highest = std::max(highest, one["bag_id"].AsInt());
        if (one["bag_type"] == thing["bag_type"] && one["item_id"] == thing["item_id"]) {
            isKnown = true;
            if (one["item_count_type"].AsInt() != Lasts)
                one.Set("item_count", one["item_count"].AsInt() + 1);
        }
        things.Append(one);
    }
    if (!isKnown) {
        Json added = thing;
        // The new row's id is one above the highest so far: after rows 3 and 7 it is 8, which no
        // other row has.
        added.Set("bag_id", ToText(highest + 1)).Set("item_count", 1).Set("is_new", 1);
        things.Append(added.Set("item_pos", highest + 1));
    }
    user.kept.Set("bag", things);
}

Json ThingsInBag(const Account& user) { return Bag(user); }

// Takes one from the first row that matches and still has some. Rows without any left drop out,
// and the bag is stored only if something was taken.
bool TakeFromBag(Account& user, int bagType, const std::string& itemId) {
    Json left = Json::Array();
    bool isThere = false;
    for (Json thing : Bag(user).Items()) {
        int count = thing["item_count"].AsInt();
        if (!isThere && count > 0 && thing["bag_type"].AsInt() == bagType &&
            thing["item_id"].AsText() == itemId) {
            isThere = true;
            thing.Set("item_count", --count);
        }
        if (count > 0)
            left.Append(thing);
    }
    if (isThere)
        user.kept.Set("bag", left);
    return isThere;
}

// "orderType" 1: the newest first.
static Json ListBag(const Question& question) {
    const std::string type = question["bag_type"];
    std::vector<Json> things;
    for (const Json& thing : Bag(*question.account).Items())
        if (type.empty() || type == "0" || thing["bag_type"].AsText() == type)
            things.push_back(thing);
    // PutIntoBag appends new rows at the end, so turning the list round puts them first. This must
    // come before Page cuts it.
    if (question["orderType"] == "1")
        std::ranges::reverse(things);
    Json rows = Json::Array();
    for (const Json& thing : things)
        rows.Append(thing);
    return Json::Object({{"bag_list", Page(question, rows)}});
}

// It isn't new any more.
static Json Click(const Question& question) {
    Json things = Json::Array();
    for (Json thing : Bag(*question.account).Items()) {
        if (thing["bag_id"].AsText() == question["bag_id"])
            thing.Set("is_new", 0);
        things.Append(thing);
    }
    question.account->kept.Set("bag", things);
    return Json::Object();
}

// How many there are of a kind, as if they were one thing.
static Json About(const Question& question) {
    // This stands when no row matches: the type that was asked for, with a count of 0.
    Json found = Json::Object({{"bag_type", question["bag_type"]}, {"item_count", 0}});
    int count = 0;
    for (const Json& thing : Bag(*question.account).Items())
        if (thing["bag_type"].AsText() == question["bag_type"]) {
            // The last matching row describes them all, with the sum as its count: rows of 2 and 3
            // give the second row with 5.
            found = thing;
            count += thing["item_count"].AsInt();
        }
    return Json::Object({{"bag_info", found.Set("item_count", count)}});
}

// By "bag_id", or anything of a "bag_type". What lasts, such as a lantern, is there again afterwards.
static Json Use(const Question& question) {
    constexpr int coinsInside = 20;
    // Zero and negative numbers count as one, so using can't add to a row.
    int number = std::max(1, engine::ToInt(question["use_num"], 1));
    bool isUsed = false;
    Json reply = Json::Object();
    Json left = Json::Array();
    for (Json thing : Bag(*question.account).Items()) {
        int count = thing["item_count"].AsInt();
        bool isMeant = question.form.contains("bag_id")
                           ? thing["bag_id"].AsText() == question["bag_id"]
                           : thing["bag_type"].AsText() == question["bag_type"];
        // One row must hold the whole number: two rows of 2 don't serve a request for 3. Only the
        // first that does is used.
        if (!isUsed && isMeant && count >= number) {
            isUsed = true;
            // Three presents at once bring 60 coins.
            if (thing["item_count_type"].AsInt() == Present)
                question.account->Give(reply, coinsInside * number, 0);
            // The assignment also lowers the local count, by which the row is kept or dropped
            // below.
            if (thing["item_count_type"].AsInt() != Lasts)
                thing.Set("item_count", count -= number);
        }
        if (count > 0)
            left.Append(thing);
    }
    // Refused before the bag is stored, so it stays as it was.
    if (!isUsed)
        return Refuse("110143", "There is none left");
    question.account->kept.Set("bag", left);
    return reply;
}

// -- What scenes give and take: a list of {"bag_type_id", "id", "num"} ----------------------------------------------------

static int CountOf(const Account& user, const Json& item) {
    for (const Json& thing : Bag(user).Items())
        if (thing["bag_type"].AsInt() == item["bag_type_id"].AsInt() &&
            thing["item_id"].AsText() == item["id"].AsText())
            return thing["item_count"].AsInt();
    return 0;
}

// Text that can't be parsed counts as an empty list.
static Json Asked(const Question& question) {
    return Json::Parse(question["bag"]).value_or(Json::Array());
}

// Sets "enough" to 1 or 0 for each item and changes nothing: with 2 in the bag and 3 asked for, it
// is 0.
static Json Check(const Question& question) {
    Json list = Json::Array();
    for (Json item : Asked(question).Items())
        list.Append(
            item.Set("enough", int(CountOf(*question.account, item) >= item["num"].AsInt())));
    return Json::Object({{"bag_list", list}});
}

// Anything that people begin with.
static Json Obtain(const Question& question) {
    const Json known = Answers::Read("bag/bagList").value()["bag_list"]["list"];
    for (const Json& item : Asked(question).Items()) {
        auto thing = std::ranges::find_if(known.Items(), [&](const Json& one) {
            return one["bag_type"].AsInt() == item["bag_type_id"].AsInt() &&
                   one["item_id"].AsText() == item["id"].AsText();
        });
        if (thing == known.Items().end())
            return Refuse("404", "There is no such thing");
        // At most 100 of an item for each entry, one call apiece because PutIntoBag adds one at a
        // time.
        for (int i = 0; i < std::min(int(item["num"].AsInt()), 100); ++i)
            PutIntoBag(*question.account, *thing);
    }
    return Json::Object();
}

// The first pass only counts and the second takes, so a refusal leaves the bag untouched.
static Json TakeAway(const Question& question) {
    for (const Json& item : Asked(question).Items())
        if (CountOf(*question.account, item) < item["num"].AsInt())
            return Refuse("110143", "There is none left");
    for (const Json& item : Asked(question).Items())
        for (int i = 0; i < item["num"].AsInt(); ++i)
            TakeFromBag(*question.account, int(item["bag_type_id"].AsInt()), item["id"].AsText());
    return Json::Object();
}

const Answers::List bagAnswers = {
    {"bag/bagCheck", &Check},  {"bag/bagObtain", &Obtain}, {"bag/bagDestroy", &TakeAway},
    {"bag/bagList", &ListBag}, {"bag/bagInfo", &About},    {"bag/bagUse", &Use},
    {"bag/bagClick", &Click},
};
