// Two things that are cheaper together for a while.
#include "localserver/Answers.h"
#include "localserver/Goods.h"
#include "localserver/World.h"

constexpr std::pair<const char*, int> parts[] = {{"hat003", 1}, {"1", 2}};
constexpr long long coins = 560;
constexpr int lasts = 3 * 24 * 3600; // and then anew

bool IsOffer(const GoodsLines& lines) {
    return std::ranges::equal(lines, parts, [](const auto& line, const auto& part) {
        return line.first->id == part.first && line.second == part.second;
    });
}

Goods::Price PriceOfOffer() { return {coins, 0}; }

// "one" is its price, "ten" that of the same things one by one.
Json AboutOffer() {
    Json goods = Json::Array(), icons = Json::Array();
    int apart = 0;
    for (const auto& [id, number] : parts) {
        const Goods* part = Goods::Find(id);
        apart += part->coins * number;
        goods.Append(id);
        icons.Append(part->icon);
    }
    int start = Now() / lasts * lasts;
    return Json::Object({{"activity_type", "1"},
                         {"activity_sdate", ToText(start)},
                         {"activity_edate", ToText(start + lasts)},
                         {"activity_extend", Json::Object({{"type", "1"},
                                                           {"one", ToText(coins)},
                                                           {"ten", ToText(apart)},
                                                           {"join_times", "0"},
                                                           {"goods", goods},
                                                           {"icons", icons},
                                                           {"list", Json::Array()}})}});
}
