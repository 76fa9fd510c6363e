#include "commerce/shop/GoodsOrder.h"

#include "commerce/payment/Purse.h"
#include "config/account/MainAccountData.h"
#include "net/http/SharedCall.h"

DESCRIBE(GoodsOrder, Record)

GoodsOrder::Lines GoodsOrder::Of(const std::string& goodsId, int number) {
    auto line = Create<GoodsSaveData>();
    line->goods_id = goodsId;
    line->goods_num = number;
    return {line};
}

bool GoodsOrder::IsUnderWay(const std::string& goodsId) { return underWay_->contains(goodsId); }

static std::string Written(const GoodsOrder::Lines& lines) {
    Json list = Json::Array();
    for (const auto& line : lines)
        list.Append(engine::ToJson(line));
    return list.Write();
}

// The answer counts wherever it comes, so the callbacks here are nobody's.
void GoodsOrder::Send(const Lines& lines, const Callback<Shared<GoodsBuy>>& bought,
                      const Callback<Json>& refused) {
    auto isUnderWay = [](const auto& line) { return IsUnderWay(line->goods_id); };
    if (lines.empty() || std::ranges::any_of(lines, isUnderWay))
        return refused(Json());
    auto order = Create<GoodsOrder>();
    for (const auto& line : lines) { // the cart's own change meanwhile
        order->lines_.push_back(engine::Clone(line));
        underWay_->insert(line->goods_id);
    }
    const auto& purse = *MainAccountData::Instance()->userBase;
    order->coins_ = purse.jb;
    order->diamonds_ = purse.zs;
    order->bought_ = bought;
    order->refused_ = refused;
    SharedCall::Ask(PROTOCOLS::shopGoodsBuy, {{"goods_list", Written(order->lines_)}},
                    Callback<Json>([order](const Json& reply) {
                        order->OnBought(engine::FromJson<GoodsBuy>(reply));
                    }),
                    Callback<Json>([order](const Json& reply) { OnRefused(order, reply); }),
                    Asking::Once);
}

void GoodsOrder::End() {
    for (const auto& line : lines_)
        underWay_->erase(line->goods_id);
}

void GoodsOrder::OnBought(const Shared<GoodsBuy>& cost) {
    End();
    std::vector<std::string> ids;
    for (const auto& line : lines_)
        ids.push_back(line->goods_id);
    Watcher::Dispatch(Bought, ids);
    bought_(cost ? cost : Create<GoodsBuy>());
}

// -- No answer, or a no ------------------------------------------------------------------------------------------

static bool IsForMoney(const Json& reply) { // a lack of it, which the link has told
    const std::string code = reply["code"].AsText();
    return code == "888886" || code == "888888";
}

// A lost answer may have been a yes, and a no may mean that it is the user's already.
void GoodsOrder::OnRefused(const Shared<GoodsOrder>& order, const Json& reply) {
    auto fail = [=](const Json&) { order->End(), order->refused_(reply); };
    if (IsForMoney(reply))
        return fail(reply);
    auto look = [=](const Json& cart) {
        auto go = [=](bool knowsPurse) { order->OnChecked(cart, knowsPurse, reply); };
        Purse::Refresh(Callback<bool>(go));
    };
    SharedCall::Ask(PROTOCOLS::shopGoodsCart, {{"goods_list", Written(order->lines_)}},
                    Callback<Json>(look), Callback<Json>(fail));
}

// Things that one has once tell it themselves; of others the purse does.
void GoodsOrder::OnChecked(const Json& cart, bool knowsPurse, const Json& reply) {
    auto goods = SharedCall::Rows<GoodBase>(cart["goods_list"]);
    auto cost = Create<GoodsBuy>();
    for (const auto& line : lines_)
        for (const auto& one : goods)
            if (one->goods_id == line->goods_id)
                (one->IsJb() ? cost->cjb : cost->czs) += one->Price() * line->goods_num;
    auto account = MainAccountData::Instance();
    const auto& purse = *account->userBase;
    bool isOwned = goods.size() >= lines_.size() &&
                   std::ranges::all_of(goods, [](const auto& one) { return one->haved == 1; });
    bool isPaid = knowsPurse && cost->cjb + cost->czs > 0 && purse.jb == coins_ - cost->cjb &&
                  purse.zs == diamonds_ - cost->czs;
    if (!isOwned && !(isPaid && reply.IsNull()))
        return End(), refused_(reply);
    if (!knowsPurse && reply.IsNull())
        account->CalculateMoney(-cost->cjb, -cost->czs);
    OnBought(cost);
}
