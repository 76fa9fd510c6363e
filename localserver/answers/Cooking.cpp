// Cooking at a cooker. Each meal of the book is one of the goods; who buys it there hears where it lies in their bag. The
// older way takes its ingredients out of the bag.
#include "config/tables/BuiltInTables.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Goods.h"

// The meal has to be in the bag already, so both callers get it first. If it isn't found, the
// reply goes back without a bag_id.
static Json WhereItLies(const Account& user, const Goods& meal, Json reply) {
    for (const Json& thing : ThingsInBag(user).Items())
        if (thing["bag_type"].AsInt() == meal.bagType && thing["item_id"].AsText() == meal.modelId)
            return reply.Set("bag_id", thing["bag_id"]).Set("item_id", thing["item_id"]);
    return reply;
}

static Json BuyMeal(const Question& question) {
    const Json order = Json::Parse(question["goods_list"]).value_or(Json());
    const Goods* meal = Goods::Find(order[0]["goods_id"].AsText());
    // One meal at a time, and it needs a bag type, by which WhereItLies looks for it. A list that
    // can't be parsed is null by now and is refused here too.
    if (order.Size() != 1 || !meal || meal->bagType == 0)
        return Refuse("400", "Nobody cooks that");
    // Paying and handing over are left to the shop's own answer, and its refusals pass through
    // unchanged.
    Json reply = buyingAnswers.at("shop/shopGoodsBuy")(question);
    return reply.Has("code") ? reply : WhereItLies(*question.account, *meal, reply);
}

static int CountIn(const Account& user, const std::string& ingredient) {
    for (const Json& thing : ThingsInBag(user).Items())
        if (thing["bag_type"].AsInt() == InBag::Ingredients &&
            thing["item_id"].AsText() == ingredient)
            return int(thing["item_count"].AsInt());
    return 0;
}

static Json Cook(const Question& question) {
    Account& user = *question.account;
    const Json tables = BuiltInTables().value();
    auto isMeant = [&](const Json& row) {
        return row["cookbook_id"].AsText() == question["cookbook_id"];
    };
    const auto& book = tables["vantor_cookbook"].Items();
    auto recipe = std::ranges::find_if(book, isMeant);
    const Goods* meal =
        recipe == book.end() ? nullptr : Goods::Find((*recipe)["cookbook_item_goods_id"].AsText());
    if (!meal)
        return Refuse("404", "That isn't in the book");
    // The cost is text like "a,2|b,1|a,1", which makes a 3 and b 1. Adding up matters, as an
    // ingredient named twice must be there for both. Entries that don't have two parts are
    // skipped.
    std::map<std::string, int> needed;
    for (const std::string& entry : engine::Split((*recipe)["cookbook_cost"].AsText(), "|"))
        if (auto parts = engine::Split(entry, ","); parts.size() == 2)
            needed[parts[0]] += engine::ToInt(parts[1]);
    // All ingredients are counted before the first is taken, so a refusal leaves the bag as it
    // was.
    for (const auto& [ingredient, number] : needed)
        if (CountIn(user, ingredient) < number)
            return Refuse("110143", "Something is missing");
    // One is taken per call, and the count above has shown that there are enough.
    for (const auto& [ingredient, number] : needed)
        for (int i = 0; i < number; ++i)
            TakeFromBag(user, InBag::Ingredients, ingredient);
    Own(user, *meal, 1);
    return WhereItLies(user, *meal, Json::Object());
}

const Answers::List cookingAnswers = {
    {"shop/shopGoodsBuySpecial", &BuyMeal},
    {"bag/cooking", &Cook},
};
