// What there is for real money, and what one gets without: replies/payment/paymentList.json. Orders.cpp sells it.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Daily.h"
#include "localserver/Goods.h"
#include "localserver/Packs.h"

// Lists the packs of a reply file with what they mean for the asker, and gives out what costs no
// money: rewards for adverts, a limited number a day, and coins for diamonds. ListPacks and
// TakeFromAdvert both send packs through WithLeft, so what is shown as left and what is granted
// rest on the same count in Daily. FindPack leads from an id to a pack, in whichever part of the
// file it stands.
static Json File() { return Answers::Read("payment/paymentList").value(); }

bool IsForAdvert(const Json& pack) { return pack["charge_source"].AsText() == "2"; }

// Packs that aren't for adverts have no limit and come back unchanged. With 5 a day and 2 noted, 3
// are left. The 0 is for a count above a_day, as when the file's number is lowered during the day.
static Json WithLeft(Json pack, const Account& user) {
    if (!IsForAdvert(pack))
        return pack;
    int done = Daily::Count(user, pack["charge_id"].AsText());
    return pack.Set("charge_num_left", std::max(0, pack["a_day"].AsInt() - done))
        .Set("charge_next_time", 0);
}

// Looks through the ordinary packs, then those for VIPs, then the one for the first time, and
// takes the first match. A null Json says that there is none.
Json FindPack(const std::string& id) {
    const Json file = File();
    // The pointers lead into `file`, which therefore has to be a variable that outlives the loop.
    for (const Json* list : {&file["payment_list"], &file["payment_vip"]["charge_list"]})
        for (const Json& pack : list->Items())
            if (pack["charge_id"].AsText() == id)
                return pack;
    return file["payment_first"]["charge_id"].AsText() == id ? file["payment_first"] : Json();
}

static Json ListPacks(const Question& question) {
    constexpr const char* coins = "free_coins";
    const Account& user = *question.account;
    Json file = File(), packs = Json::Array(), vip = file["payment_vip"];
    for (const Json& pack : file["payment_list"].Items())
        packs.Append(WithLeft(pack, user));
    // The level shows as 0 when HasVip says no, even if the account still has one. The end and the
    // growth are told as they are kept.
    vip.Set("vip_level", HasVip(user) ? user.user_base["vip_level"].AsInt() : 0)
        .Set("vip_etime", user.user_base["vip_etime"])
        .Set("vip_growth", user.user_base["vip_growth"].AsInt())
        .Set("discount_time", Daily::SecondsLeft());
    return Json::Object({{"payment_list", packs},
                         {"payment_advert", WithLeft(FindPack(coins), user)},
                         {"recommendPostCount", 5},
                         {"payment_vip", vip}});
}

// -- The first time ----------------------------------------------------------------------------------------------

GoodsLines FirstPresents() { return {{Goods::Find("hat005"), 1}, {Goods::Find("1"), 1}}; }

static Json AboutFirst(const Question& question) {
    if (HasPaid(*question.account))
        return Refuse("404", "That is for the first time");
    Json pack = FindPack(FirstPack), icons = Json::Array();
    // The icons and the reward come from the same list of presents, so the two can't differ.
    for (const auto& [goods, number] : FirstPresents())
        icons.Append(goods->icon);
    // The things come from FirstPresents, the coins and diamonds from the pack in the file; the
    // client gets both as one reward.
    return pack.Set("reward_icon", icons)
        .Set("reward", RewardOf(FirstPresents())
                           .Set("reward_jb", pack["charge_jb"].AsInt())
                           .Set("reward_zs", pack["charge_zs"].AsInt()));
}

// -- Without money -----------------------------------------------------------------------------------------------

static Json GiveReward(Account& user, int coins, int diamonds) {
    Json reply =
        Json::Object({{"reward", Json::Object({{"reward_jb", coins}, {"reward_zs", diamonds}})}});
    user.Give(reply, coins, diamonds);
    return reply;
}

static Json TakeFromAdvert(const Question& question) {
    // An unknown id gives a null pack. That has no charge_source, so it is refused below like a
    // pack that isn't for adverts.
    Json pack = WithLeft(FindPack(question["charge_id"]), *question.account);
    if (!IsForAdvert(pack))
        return Refuse("404", "That isn't had by watching");
    if (pack["charge_num_left"].AsInt() == 0)
        return Refuse("110194", "There are no more today");
    // Noted under the pack's id, which is the key that WithLeft counts by. With another key the
    // number left would never go down.
    Daily::Note(*question.account, question["charge_id"]);
    return GiveReward(*question.account, pack["charge_jb"].AsInt(), pack["charge_zs"].AsInt());
}

// Coins for diamonds.
static Json Exchange(const Question& question) {
    constexpr int diamonds = 10, coins = 150;
    if (question["charge_id"] != "exchange")
        return Refuse("404", "That can't be exchanged");
    Json reply = Json::Object({{"reward", Json::Object({{"reward_jb", coins}, {"reward_zs", 0}})}});
    // Coins are given only once the 10 diamonds are taken. Otherwise the reply goes back as Take
    // left it.
    if (question.account->Take(reply, 0, diamonds))
        question.account->Give(reply, coins, 0);
    return reply;
}

const Answers::List paymentAnswers = {
    {"payment/paymentList", &ListPacks},
    {"payment/paymentFirst", &AboutFirst},
    {"payment/paymentFromAdvert", &TakeFromAdvert},
    {"payment/paymentFromExchange", &Exchange},
};
