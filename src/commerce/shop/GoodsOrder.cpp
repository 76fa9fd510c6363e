#include "commerce/shop/GoodsOrder.h"

#include "commerce/payment/Purse.h"
#include "commerce/shop/ShopModel.h"
#include "config/account/MainAccountData.h"
#include "net/http/SharedCall.h"
#include "ui/dialogs/UniversalHnit.h"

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
    for (const auto& line : lines)
        if (underWay_->insert(line->goods_id).second)
            order->lines_.push_back(engine::Clone(line)); // the cart's own change meanwhile
    order->bought_ = bought;
    order->refused_ = refused;
    auto done = [order](const Json& reply) {
        if (reply["cjb"].IsNull() && reply["czs"].IsNull())
            Purse::Refresh(); // it was free, or the server doesn't tell
        auto cost = engine::FromJson<GoodsBuy>(reply);
        order->OnBought(cost ? cost : Create<GoodsBuy>());
    };
    SharedCall::Ask(PROTOCOLS::shopGoodsBuy, {{"goods_list", Written(order->lines_)}},
                    Callback<Json>(done),
                    Callback<Json>([order](const Json& reply) { OnRefused(order, reply); }));
}

void GoodsOrder::End() {
    for (const auto& line : lines_)
        underWay_->erase(line->goods_id);
}

void GoodsOrder::OnBought(const Shared<GoodsBuy>& cost) {
    End();
    ShopModel::Instance(); // hears of it, too, when no shop was open yet
    std::vector<std::string> ids;
    for (const auto& line : lines_)
        ids.push_back(line->goods_id);
    Watcher::Dispatch(Bought, ids);
    bought_(cost);
}

void GoodsOrder::OnNotBought(const Json& reply) {
    End();
    refused_(reply);
}

// -- No answer, or a no ------------------------------------------------------------------------------------------

static bool IsForMoney(const Json& reply) { // a lack of it, which the link has told
    const std::string code = reply["code"].AsText();
    return code == "888886" || code == "888888";
}

void GoodsOrder::SayRefused(const Json& reply) {
    if (!reply.IsNull() && !IsForMoney(reply))
        Toast("购买失败");
}

// A lost answer may have been a yes, and a no may mean that it is the user's already.
void GoodsOrder::OnRefused(const Shared<GoodsOrder>& order, const Json& reply) {
    auto fail = [=](const Json&) { order->OnNotBought(reply); };
    if (IsForMoney(reply)) {
        Purse::Refresh(); // it showed enough
        return fail(reply);
    }
    auto look = [=](const Json& cart) {
        const auto& purse = *MainAccountData::Instance()->userBase;
        order->coins_ = purse.jb;
        order->diamonds_ = purse.zs;
        Purse::Refresh(Callback<bool>([=](bool knowsPurse) {
            if (order->WasBought(cart, knowsPurse, reply.IsNull()))
                order->OnBought(Create<GoodsBuy>());
            else
                order->OnNotBought(reply);
        }));
    };
    SharedCall::Ask(PROTOCOLS::shopGoodsCart, {{"goods_list", Written(order->lines_)}},
                    Callback<Json>(look), Callback<Json>(fail));
}

// All of an order is bought, or nothing. Things that one has once tell it themselves; of others the purse does.
bool GoodsOrder::WasBought(const Json& cart, bool knowsPurse, bool isLost) const {
    const auto goods = SharedCall::Rows<GoodBase>(cart["goods_list"]);
    int coins = 0, diamonds = 0; // that it costs
    std::size_t owned = 0;
    for (const auto& line : lines_) {
        auto isIt = [&](const auto& one) { return one->goods_id == line->goods_id; };
        auto one = std::ranges::find_if(goods, isIt);
        if (one == goods.end())
            continue; // it isn't sold any more
        owned += (*one)->haved == 1;
        ((*one)->IsJb() ? coins : diamonds) += (*one)->Price() * line->goods_num;
    }
    auto account = MainAccountData::Instance();
    if (owned >= lines_.size()) {
        if (isLost && !knowsPurse)
            account->CalculateMoney(-coins, -diamonds);
        return true;
    }
    const int paidCoins = coins_ - account->userBase->jb,
              paidDiamonds = diamonds_ - account->userBase->zs;
    bool isPaid = owned > 0
                      ? paidCoins > 0 || paidDiamonds > 0 // as an offer it costs less
                      : coins + diamonds > 0 && paidCoins == coins && paidDiamonds == diamonds;
    return isLost && knowsPurse && isPaid;
}
