#include "commerce/shop/GoodsOrder.h"

#include "commerce/payment/Purse.h"
#include "commerce/shop/ShopModel.h"
#include "net/http/SharedCall.h"
#include "tasks/Deeds.h"
#include "ui/dialogs/UniversalHnit.h"

using Lines = GoodsOrder::Lines;

Lines GoodsOrder::Of(const std::string& goodsId, int number) {
    auto line = Create<GoodsSaveData>();
    line->goods_id = goodsId;
    line->goods_num = number;
    return {line};
}

void GoodsOrder::SayRefused(const Json& reply) {
    if (!WebManager::HasSaidWhy(reply))
        Toast("购买失败");
}

static std::string Written(const Lines& lines) {
    Json list = Json::Array();
    for (const auto& line : lines)
        list.Append(engine::ToJson(line));
    return list.Write();
}

static void TellBought(const Lines& lines) {
    ShopModel::Instance(); // made first: it hears of this even if no shop was ever open
    std::vector<std::string> ids;
    for (const auto& line : lines)
        ids.insert(ids.end(), std::size_t(std::max(line->goods_num, 1)), line->goods_id);
    Watcher::Dispatch(GoodsOrder::Bought, ids);
}

// After a refusal the purse or the shop's pages may be out of date: they ask anew.
static Callback<Json> Failed(const Callback<Json>& refused) {
    return Callback<Json>([refused](const Json& reply) {
        refused(reply);
        if (Purse::IsTooLittle(reply))
            Purse::Refresh();
        else
            Watcher::Dispatch(ShopModel::PricesChanged);
    });
}

// The callbacks belong to no object: the purchase counts even if the page is closed by then.
void GoodsOrder::Send(const Lines& wanted, const Callback<Shared<GoodsBuy>>& bought,
                      const Callback<Json>& refused) {
    if (wanted.empty())
        return refused(Json());
    Lines lines;
    for (const auto& line : wanted)
        if (std::ranges::none_of(
                lines, [&](const auto& other) { return other->goods_id == line->goods_id; }))
            lines.push_back(engine::Clone(line)); // copies: the cart may change its lines
    auto done = [=](const Json& reply) {
        if (reply["cjb"].IsNull() && reply["czs"].IsNull())
            Purse::Refresh(); // the answer has no balance in it
        TellBought(lines);
        for (const char* deed : {TaskFunID::BuySomeThing, TaskFunID::AchievementFirstBuy})
            Deeds::Tell(deed);
        auto cost = engine::FromJson<GoodsBuy>(reply);
        bought(cost ? cost : Create<GoodsBuy>());
    };
    SharedCall::Ask(PROTOCOLS::shopGoodsBuy, {{"goods_list", Written(lines)}}, Callback<Json>(done),
                    Failed(refused));
}

void GoodsOrder::SendForAdvert(const std::string& goodsId, const Callback<Json>& given,
                               const Callback<Json>& refused) {
    auto done = [=](const Json& reply) {
        TellBought(Of(goodsId));
        given(reply);
    };
    SharedCall::Ask(PROTOCOLS::shopGoodsBuyFromAdvert, {{"goods_id", goodsId}},
                    Callback<Json>(done), Failed(refused));
}
