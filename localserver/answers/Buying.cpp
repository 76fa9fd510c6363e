// Buying goods: all of an order or nothing of it.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Goods.h"
#include "localserver/World.h"

// Sells goods to users. Read turns the order into lines and stops at the first objection from
// WhyNotBuy, which answers null when there is none and also takes a null for goods that weren't
// found. Buy then settles one price for all lines, takes it, and lets HandOver deal with each
// line. A negative Left means that the stock has no limit. Pieces from the editor go the same way
// as an order of one, while goods for watching an advert have a request of their own.
Json WhyNotBuy(const Goods* goods, int number, const Account& user) {
    constexpr int most = 99;
    if (!goods || goods->isForAdvert)
        return Refuse("404", "That isn't for sale");
    if (number < 1 || number > most)
        return Refuse("400", "Nobody buys so many");
    if (!goods->Fits(user))
        return Refuse("110145", "That doesn't fit you");
    if (!goods->isSeveral && (number > 1 || CountOwned(user, goods->id) > 0))
        return Refuse("110144", "It is yours already");
    if (goods->Left() >= 0 && goods->Left() < number)
        return Refuse("110146", "There aren't so many left");
    return {};
}

// Fills the lines and answers null, or answers the refusal, after which the lines must not be
// used.
static Json Read(const std::string& text, const Account& user, GoodsLines& lines) {
    auto wanted = Json::Parse(text);
    if (!wanted || wanted->Size() == 0 || wanted->Size() > 100)
        return Refuse("400", "Nothing was chosen");
    for (const Json& one : wanted->Items()) {
        const Goods* goods = Goods::Find(one["goods_id"].AsText());
        int number = one.Has("goods_num") ? one["goods_num"].AsInt() : 1;
        auto same = std::ranges::find(lines, goods, &std::pair<const Goods*, int>::first);
        // Lines for the same goods are added up, so the limits hold for the sum: 60 and then 50
        // make 110, which is over 99. Numbers outside 1 to 999 are never added; they become a line
        // of their own that WhyNotBuy refuses, so a negative one can't lower an earlier line.
        if (number > 0 && number < 1000 && same != lines.end())
            number = same->second += number;
        else
            lines.emplace_back(goods, number);
        if (Json objection = WhyNotBuy(goods, number, user); !objection.IsNull())
            return objection;
    }
    return {};
}

// Prices depend on the user. Two at 30 coins and one at 50 make 110 coins; diamonds are summed
// apart.
static Goods::Price PriceOf(const GoodsLines& lines, const Account& user) {
    Goods::Price sum;
    for (const auto& [goods, number] : lines) {
        auto price = goods->PriceFor(user);
        sum.coins += price.coins * number;
        sum.diamonds += price.diamonds * number;
    }
    return sum;
}

// Their makers hear of it, and fetch what it brought.
static void PayMaker(const Goods& goods, int number, const Account& buyer) {
    // Nobody is told when there is no such maker, when makers buy their own goods, or when the
    // goods are free. Otherwise the notice carries the sums, price times number.
    const auto price = goods.PriceFor(buyer);
    auto maker = Accounts::ById(goods.MakerId());
    if (!maker || maker->Id() == buyer.Id() || (!price.coins && !price.diamonds))
        return;
    auto notice = Create<Notice>();
    notice->kind = Inbox::Functions;
    notice->content = Format("Sold to {0}: {1}", buyer.user_base["nickname"].AsText(), goods.name);
    notice->jb = int(price.coins) * number;
    notice->zs = int(price.diamonds) * number;
    Inbox::Tell(*maker, notice);
}

void HandOver(Account& user, const Goods& goods, int number, Json& reply) {
    World::Get().sold[goods.id] += number;
    PayMaker(goods, number, user);
    StopWishing(user, goods.id);
    // Scenes aren't owned like other goods: each one bought becomes a copy for the user. With
    // several, the reply names the last.
    if (goods.kind != Goods::Scene)
        return Own(user, goods, number);
    for (int i = 0; i < number; ++i)
        reply.Set("scene_id", CopyScene(user, goods));
}

static Json Buy(const Question& question) {
    Account& user = *question.account;
    GoodsLines lines;
    if (Json objection = Read(question["goods_list"], user, lines); !objection.IsNull())
        return objection;
    const bool isGift = IsGuideGift(lines, user);
    // A guide's gift costs nothing and goes before the offer, whose fixed price goes before the
    // sum of the lines.
    auto price = isGift ? Goods::Price() : IsOffer(lines) ? PriceOfOffer() : PriceOf(lines, user);
    Json reply = Json::Object({{"scene_id", ""}, {"reward", RewardOf(lines)}});
    // Goods are handed over only after the whole price was taken; otherwise the reply goes back as
    // Take left it.
    if (user.Take(reply, price.coins, price.diamonds))
        for (const auto& [goods, number] : lines)
            if (!isGift || CountOwned(user, goods->id) == 0)
                HandOver(user, *goods, number, reply);
    return reply;
}

// A piece of furniture, from the editor's own list.
static Json BuyElement(const Question& question) {
    // Works on a copy of the question with the order written into its form, so that Buy makes all
    // its usual checks.
    Question order = question;
    order.form["goods_list"] =
        Json::Array({Json::Object({{"goods_id", question["element_id"]}, {"goods_num", 1}})})
            .Write();
    return Buy(order);
}

// What the cart is about, as it is now. What isn't sold any more isn't there.
static Json ListCart(const Question& question) {
    Json list = Json::Array();
    const Json lines = Json::Parse(question["goods_list"]).value_or(Json());
    // Goods that are sold out stay in the list for those who own them.
    for (const Json& line : lines.Items())
        if (const Goods* goods = Goods::Find(line["goods_id"].AsText());
            goods && (goods->Left() != 0 || CountOwned(*question.account, goods->id) > 0))
            list.Append(AboutGoods(*goods, *question.account));
    return Json::Object({{"goods_list", list}});
}

static Json TakeFromAdvert(const Question& question) {
    const Goods* goods = Goods::Find(question["goods_id"]);
    if (!goods || !goods->isForAdvert)
        return Refuse("404", "That isn't had by watching");
    // Given once: asking again is answered the same but adds nothing.
    if (CountOwned(*question.account, goods->id) == 0)
        Own(*question.account, *goods, 1);
    return Json::Object();
}

const Answers::List buyingAnswers = {
    {"shop/shopGoodsBuy", &Buy},
    {"shop/shopGoodsCart", &ListCart},
    {"shop/shopGoodsBuyFromAdvert", &TakeFromAdvert},
    {"scene/sceneElementBuy", &BuyElement},
};
