// Goods: what hangs on the racks of a room, what other things there offer, and what users have bought. Clothes have the
// names of their models.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"

constexpr const char* Bought = "bought"; // ids with a comma on both sides

static std::string Mark(const std::string& id) { return "," + id + ","; }

static bool Has(const Account& user, const std::string& id) {
    for (const Json& piece : user.user_mould["element_data"].Items())
        if (piece["element_id"].AsText() == id)
            return true;
    return user.kept[Bought].AsText().contains(Mark(id));
}

static void Own(Account& user, const std::string& id) {
    user.kept.Set(Bought, user.kept[Bought].AsText() + Mark(id));
}

static Json Clothes() { return Answers::Read("room/roomDisplayrack").value()["element_data"]; }
static Json Others() { return Answers::Read("shop/shopGoodsListByGoodsids").value()["goods_list"]; }

static Json AsGoods(const Json& piece) {
    return Json::Object({{"goods_id", piece["element_id"]},
                         {"goods_name", piece["element_name"]},
                         {"goods_icon", piece["model_icon"]},
                         {"goods_jb", piece["element_jb"]},
                         {"goods_zs", piece["element_zs"]},
                         {"goods_adv", piece.Has("element_adv") ? piece["element_adv"] : Json("0")},
                         {"haved", piece["haved"]}});
}

// In the order in which they were asked for.
static Json Racks(const Question& question) {
    Json clothes = Json::Array(), goods = Json::Array(), purchases = Json::Array();
    const Json all = Clothes();
    for (const std::string& id : engine::Split(question["element_ids"], ","))
        for (Json piece : all.Items()) {
            if (piece["element_id"].AsText() != id)
                continue;
            piece.Set("model_prefab", id).Set("model_name", piece["element_name"]);
            piece.Set("model_icon", "clothes/" + id + ".png").Set("goods_id", id);
            piece.Set("haved", int(Has(*question.account, id)));
            clothes.Append(piece);
            goods.Append(AsGoods(piece));
            purchases.Append(Json::Object({{"goods_id", id}, {"goods_num", 1}}));
        }
    return Json::Object({{"element_data", clothes}, {"goods_list", goods}, {"goods", purchases}});
}

// What things in rooms offer by their ids.
static Json Offers(const Question& question) {
    Json list = Json::Array();
    const Json all = Others();
    for (const std::string& id : engine::Split(question["goods_ids"], ","))
        for (Json goods : all.Items())
            if (goods["goods_id"].AsText() == id)
                list.Append(goods.Set("haved", int(Has(*question.account, id))));
    return Json::Object({{"goods_list", list}});
}

static Json FindGoods(const std::string& id) {
    for (const Json& piece : Clothes().Items())
        if (piece["element_id"].AsText() == id)
            return AsGoods(piece);
    for (const Json& goods : Others().Items())
        if (goods["goods_id"].AsText() == id)
            return goods;
    return {};
}

// All of them or none.
static Json Buy(const Question& question) {
    auto wanted = Json::Parse(question["goods_list"]);
    if (!wanted || wanted->Size() == 0)
        return Refuse("400", "Nothing was chosen");
    Account& user = *question.account;
    if (Json scene = BuyScene(user, (*wanted)[0]["goods_id"].AsText()); !scene.IsNull())
        return scene;
    int coins = 0, diamonds = 0;
    std::vector<std::string> ids;
    for (const Json& one : wanted->Items()) {
        const std::string id = one["goods_id"].AsText();
        Json goods = FindGoods(id);
        if (goods.IsNull() || goods["goods_adv"].AsText() == "1")
            return Refuse("404", "That isn't for sale");
        if (Has(user, id) || std::ranges::find(ids, id) != ids.end())
            return Refuse("110144", "It is yours already");
        ids.push_back(id);
        coins += engine::ToInt(goods["goods_jb"].AsText());
        diamonds += engine::ToInt(goods["goods_zs"].AsText());
    }
    Json reply = Json::Object();
    if (user.Take(reply, coins, diamonds))
        for (const std::string& id : ids)
            Own(user, id);
    return reply;
}

static Json TakeFromAdvert(const Question& question) {
    const std::string id = question["goods_id"];
    if (FindGoods(id)["goods_adv"].AsText() != "1")
        return Refuse("404", "That isn't had by watching");
    if (!Has(*question.account, id))
        Own(*question.account, id);
    return Json::Object();
}

const Answers::List shopAnswers = {
    {"room/roomDisplayrack", &Racks},
    {"room/roomDisplayrackAll", &Racks},
    {"shop/shopGoodsListByGoodsids", &Offers},
    {"shop/shopGoodsBuy", &Buy},
    {"shop/shopGoodsBuyFromAdvert", &TakeFromAdvert},
};
