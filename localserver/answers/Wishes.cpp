// What people wish for, and who buys it for them.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Chats.h"
#include "localserver/Goods.h"
#include "localserver/World.h"

constexpr const char* Wishes = "wishes"; // the newest first

static bool WishesFor(const Account& user, const std::string& goodsId) {
    return std::ranges::any_of(user.kept[Wishes].Items(), [&](const Json& wish) {
        return wish["goods_id"].AsText() == goodsId;
    });
}

// Keeps the order of what is left. Goods that weren't wished for change nothing, so callers
// needn't look first.
void StopWishing(Account& user, const std::string& goodsId) {
    Json left = Json::Array();
    for (const Json& wish : user.kept[Wishes].Items())
        if (wish["goods_id"].AsText() != goodsId)
            left.Append(wish);
    user.kept.Set(Wishes, left);
}

// Doesn't look for the same goods further down. As wish_id is just the goods' id, a caller that
// may repeat a wish has to call StopWishing before.
static void Add(Account& user, const Goods& goods) {
    Json wishes = Json::Array(
        {Json::Object({{"wish_id", goods.id}, {"goods_id", goods.id}, {"create_time", Now()}})});
    for (const Json& wish : user.kept[Wishes].Items())
        wishes.Append(wish);
    user.kept.Set(Wishes, wishes);
}

// Starts at number % 5 and goes through the catalogue in steps of three: 7 tries indices 2, 5, 8
// and so on until seven are added. There may be fewer when the catalogue runs out.
void WishForSomething(Account& person, int number) {
    const auto& all = Goods::All();
    for (std::size_t i = number % 5; i < all.size() && number > 0; i += 3)
        if (all[i].isShown && all[i].kind != Goods::Scene &&
            WhyNotBuy(&all[i], 1, person).IsNull()) {
            Add(person, all[i]);
            --number;
        }
}

// The first page is 0, unlike elsewhere.
static Json ListWishes(const Question& question) {
    auto whose = Whose(question);
    if (!whose)
        return Refuse("404", "No such person");
    // Wishes for goods that are gone stay stored but aren't shown. Goods are described for the
    // asker, not for whoever wishes.
    Json rows = Json::Array();
    for (const Json& wish : whose->kept[Wishes].Items())
        if (const Goods* goods = Goods::Find(wish["goods_id"].AsText()))
            rows.Append(AboutGoods(*goods, *question.account)
                            .Set("wish_id", wish["wish_id"])
                            .Set("create_time", wish["create_time"].AsText()));
    Question fromOne = question;
    // Page 0 goes in as 1, and the reply is set back to 0. The clamp keeps out negative pages and
    // keeps page + 1 from overflowing.
    int page = std::clamp(engine::ToInt(question["page"]), 0, 1'000'000);
    fromOne.form["page"] = ToText(page + 1);
    return Json::Object({{"wish_list", Page(fromOne, rows).Set("page", page)}});
}

static Json Make(const Question& question) {
    Account& user = *question.account;
    const Goods* goods = Goods::Find(question["goods_id"]);
    // Find may give null, and WhyNotBuy has to object to that, since goods is used unchecked right
    // after.
    if (Json objection = WhyNotBuy(goods, 1, user); !objection.IsNull())
        return objection;
    // Taking out the old wish first keeps it single and moves it to the front with a new time.
    StopWishing(user, goods->id);
    Add(user, *goods);
    return Json::Object();
}

static Json Cancel(const Question& question) {
    StopWishing(*question.account, question["goods_id"]);
    return Json::Object();
}

static Json Fulfil(const Question& question) {
    Account& from = *question.account;
    auto to = Accounts::ById(question["uid"]);
    if (Json objection = Unreachable(from, to); !objection.IsNull())
        return objection;
    // The wish may have gone since the client showed it, so it is looked up again.
    const Goods* goods = Goods::Find(question["goods_id"]);
    if (!goods || !WishesFor(*to, goods->id))
        return Refuse("404", "They don't wish for that any more");
    // Whether it may be bought is judged for the one who gets it; the price below is the giver's.
    if (Json objection = WhyNotBuy(goods, 1, *to); !objection.IsNull())
        return objection;
    Json reply = Json::Object();
    auto price = goods->PriceFor(from);
    if (!from.Take(reply, price.coins, price.diamonds))
        return reply;
    // Comes after Take, so that nothing is handed over when the giver can't pay.
    HandOver(*to, *goods, 1, reply);
    Json about = Json::Object(
        {{"goods_id", goods->id}, {"goods_name", goods->name}, {"goods_icon", goods->icon}});
    BringPresent(from, *to,
                 Json::Object({{"sub_type", int(Chats::Present)},
                               {"content", question["message"]},
                               {"extend", about.Write()}}),
                 Json::Object({{"kind", int(Chats::Present)}, {"goods_id", goods->id}}));
    return reply;
}

// The same as a message with money in it.
static Json GiveMoney(const Question& question) {
    constexpr const char* diamonds = "2";
    Question message = question;
    message.path = "message/messagePrivateSend";
    // Any type but "2" means coins.
    message.form["sub_type"] =
        ToText(int(question["type"] == diamonds ? Chats::Diamonds : Chats::Coins));
    message.form["content"] = question["message"];
    message.form["extend"] = Json::Object({{"count", Json(question["count"]).AsInt()}}).Write();
    // The changed copy is answered like a request for that path; no money is taken here.
    return Answers::To(message);
}

const Answers::List wishAnswers = {
    {"gifts/giftsWishList", &ListWishes},     {"gifts/makeGiftsWish", &Make},
    {"gifts/cancelGiftsWish", &Cancel},       {"gifts/sendGiftsWishGoods", &Fulfil},
    {"gifts/sendGiftsWishMoney", &GiveMoney},
};
