// Two things that are cheaper together for a while.
#include "localserver/Answers.h"
#include "localserver/Goods.h"
#include "localserver/World.h"

// Describes one bundle of goods, recognises it in an order and works out its reduced price. The
// parts and their numbers stand here alone, and the check, the price and the description all read
// them, so a change here reaches all three. Each id has to be one that Goods::Find knows, as its
// result is used unchecked.
constexpr std::pair<const char*, int> parts[] = {{"hat003", 1}, {"1", 2}};
constexpr int percent = 70;          // of what they cost one by one
constexpr int lasts = 3 * 24 * 3600; // and then anew

// The lines have to match in number, order and amount: one "hat003", then two of "1". The same
// goods the other way round aren't the offer.
bool IsOffer(const GoodsLines& lines) {
    return std::ranges::equal(lines, parts, [](const auto& line, const auto& part) {
        return line.first->id == part.first && line.second == part.second;
    });
}

static Goods::Price PriceApart() {
    Goods::Price sum;
    for (const auto& [id, number] : parts) {
        const Goods* part = Goods::Find(id);
        sum.coins += part->coins * number;
        sum.diamonds += part->diamonds * number;
    }
    return sum;
}
Goods::Price PriceOfOffer() {
    // Whole numbers round down, each currency for itself: 99 coins become 99 * 70 / 100 = 69.
    const Goods::Price apart = PriceApart();
    return {apart.coins * percent / 100, apart.diamonds * percent / 100};
}

// "one" is its price, "ten" that of the same things one by one: in coins, "jb", or diamonds, "zs".
Json AboutOffer() {
    Json goods = Json::Array(), icons = Json::Array();
    for (const auto& [id, number] : parts) {
        goods.Append(id);
        icons.Append(Goods::Find(id)->icon);
    }
    const Goods::Price apart = PriceApart(), together = PriceOfOffer();
    // One currency is told: coins if the offer costs any, otherwise diamonds.
    const bool isForCoins = together.coins > 0;
    auto told = [&](const Goods::Price& price) {
        return ToText(isForCoins ? price.coins : price.diamonds);
    };
    // Dividing and multiplying rounds down to a multiple of 259200 seconds: at 1000000 the offer
    // began at 777600 and ends at 1036800.
    int start = Now() / lasts * lasts;
    return Json::Object({{"activity_type", "1"},
                         {"activity_sdate", ToText(start)},
                         {"activity_edate", ToText(start + lasts)},
                         {"activity_extend", Json::Object({{"type", isForCoins ? "jb" : "zs"},
                                                           {"one", told(together)},
                                                           {"ten", told(apart)},
                                                           {"join_times", "0"},
                                                           {"goods", goods},
                                                           {"icons", icons},
                                                           {"list", Json::Array()}})}});
}
