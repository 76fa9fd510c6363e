// Single goods: their page, what racks and things in rooms offer, what the fashion show wears, what somebody makes.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Goods.h"
#include "localserver/World.h"

// What can be worn together, of other sorts.
static bool GoesWith(const Goods& goods, const Goods& other) {
    // A dress stands for top and bottom together, so 1 clashes with 2 and 3, while 2 and 3 go with
    // each other. Two pieces for one slot clash too, which also keeps goods from matching
    // themselves.
    constexpr int dress = 1, top = 2, bottom = 3;
    auto covers = [](int slot) { return slot == dress || slot == top || slot == bottom; };
    bool isClash = goods.slot == other.slot || (goods.slot == dress && covers(other.slot)) ||
                   (other.slot == dress && covers(goods.slot));
    // Gender 0 as the other piece suits any goods, but goods of gender 0 take nothing of another
    // gender.
    return goods.kind == Goods::Cloth && other.kind == Goods::Cloth && other.isShown && !isClash &&
           (goods.gender == other.gender || other.gender == 0);
}

// Pieces named in goods.with switch off the search below, even when none of them is found. The
// limit of six holds for the search, not for the named ones.
static Json ListWith(const Goods& goods, const Account& user) {
    constexpr std::size_t most = 6;
    Json list = Json::Array();
    for (const std::string& id : goods.with)
        if (const Goods* other = Goods::Find(id))
            list.Append(AboutGoods(*other, user));
    // One piece for a slot, the first that fits in the catalogue's order. The insert has to stay
    // last in the condition: earlier, a piece that is then turned down would use up its slot.
    std::set<int> slots;
    for (const Goods& other : Goods::All())
        if (goods.with.empty() && list.Size() < most && GoesWith(goods, other) &&
            slots.insert(other.slot).second)
            list.Append(AboutGoods(other, user));
    return list;
}

constexpr const char* Collected = "collected";

static Json About(const Question& question) {
    const Goods* goods = Goods::Find(question["goods_id"]);
    if (!goods)
        return Refuse("404", "No such goods");
    const Account& user = *question.account;
    // Up to six others of the same kind and tab that fit the asker. The goods themselves are left
    // out by address, which relies on Find pointing into what All returns.
    Json same = Json::Array();
    for (const Goods& other : Goods::All())
        if (&other != goods && other.kind == goods->kind && other.tab == goods->tab &&
            other.isShown && other.Fits(user) && same.Size() < 6)
            same.Append(AboutGoods(other, user));
    Json about = AboutGoods(*goods, user);
    // Likes are derived from sales, a third of them rounded down: 10 bought gives 3.
    about.Set("like", about["buy_num"].AsInt() / 3);
    about.Set("collect", int(user.kept[Collected].Has(goods->id)));
    return Json::Object({{"goods_info", about},
                         {"goods_recommend", same},
                         {"wear_recommend", ListWith(*goods, user)}});
}

static Json Collect(const Question& question) {
    const Goods* goods = Goods::Find(question["goods_id"]);
    if (!goods)
        return Refuse("404", "No such goods");
    // A switch: if Remove finds nothing to take out, the id is put in. Asking twice leaves things
    // as they were.
    Json collected = question.account->kept[Collected];
    if (!collected.Remove(goods->id))
        collected.Set(goods->id, 1);
    question.account->kept.Set(Collected, collected);
    return Json::Object();
}

// What racks and other things in rooms offer, in the order in which they ask.
static Json ListByIds(const Question& question) {
    // Ids without goods are left out, so the list can be shorter than what was asked for.
    Json list = Json::Array();
    for (const std::string& id : engine::Split(question["goods_ids"], ","))
        if (const Goods* goods = Goods::Find(id))
            list.Append(AboutGoods(*goods, *question.account)
                            .Set("haved", int(CountOwned(*question.account, id) > 0)));
    return Json::Object({{"goods_list", list}});
}

static Json ListRack(const Question& question) {
    // The three lists grow together, so the same index means the same goods in all of them.
    Json clothes = Json::Array(), list = Json::Array(), purchases = Json::Array();
    for (const std::string& id : engine::Split(question["element_ids"], ","))
        if (const Goods* goods = Goods::Find(id)) {
            clothes.Append(AboutRack(*goods, *question.account));
            list.Append(AboutGoods(*goods, *question.account));
            purchases.Append(Json::Object({{"goods_id", id}, {"goods_num", 1}}));
        }
    return Json::Object({{"element_data", clothes}, {"goods_list", list}, {"goods", purchases}});
}

// The looks of the fashion show, and what they are made of. They cost what the user lacks.
static Json ListLooks(const Question& question) {
    const Account& user = *question.account;
    Json looks = Json::Array(),
         file = Answers::Read("room/roomRunwayEnter", question.account).value();
    for (Json look : file["mould_list"].Items()) {
        Json pieces = Json::Array();
        Goods::Price sum;
        // mould_wear is JSON kept as text inside the JSON. If one look's text doesn't parse,
        // value() throws and the whole listing fails with it.
        const Json wear = Json::Parse(look["mould_wear"].AsText()).value();
        for (const Json& worn : wear["clothSave"].Items())
            if (const Goods* goods = Goods::Find(worn["strValue"].AsText())) {
                pieces.Append(Json::Object(
                    {{"goods_id", goods->id}, {"goods_num", 1}, {"mould_id", look["mould_id"]}}));
                // Pieces they own are still listed but add nothing. With pieces at 100 and 250
                // coins and an owned one at 300, the look costs 350.
                if (CountOwned(user, goods->id) == 0) {
                    sum.coins += goods->PriceFor(user).coins;
                    sum.diamonds += goods->PriceFor(user).diamonds;
                }
            }
        looks.Append(look.Set("goods", pieces)
                         .Set("jb", sum.coins)
                         .Set("jb_origin", sum.coins)
                         .Set("zs", sum.diamonds)
                         .Set("zs_origin", sum.diamonds));
    }
    return Json::Object({{"mould_list", looks}});
}

// What somebody made, to buy.
static Json ListOf(const Question& question) {
    auto maker = Whose(question);
    if (!maker)
        return Refuse("404", "No such person");
    if (maker != question.account)
        NoteVisit(*question.account, *maker);
    // Hidden goods stay in as long as they have no painterId; with one, they must be shown.
    std::vector<const Goods*> made;
    for (const Goods& goods : Goods::All())
        if (goods.MakerId() == maker->Id() && (goods.isShown || goods.painterId.empty()))
            made.push_back(&goods);
    return Json::Object({{"goods_list", Page(question, int(made.size()), [&](int i) {
                              return AboutGoods(*made[i], *question.account);
                          })}});
}

const Answers::List wareAnswers = {
    {"shop/shopGoodsInfo", &About},
    {"shop/shopGoodsCollect", &Collect},
    {"shop/shopGoodsListByGoodsids", &ListByIds},
    {"room/roomDisplayrack", &ListRack},
    {"room/roomDisplayrackAll", &ListRack},
    {"room/roomRunwayEnter", &ListLooks},
    {"user/userGoods", &ListOf},
};
