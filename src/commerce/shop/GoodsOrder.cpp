#include "commerce/shop/GoodsOrder.h"

#include "commerce/shop/ShopModel.h"
#include "net/http/Order.h"
#include "tasks/Deeds.h"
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
    const bool isBeingBought = std::ranges::any_of(lines, isUnderWay);
    if (isBeingBought)
        Toast("正在购买，请稍等");
    if (lines.empty() || isBeingBought)
        return refused(Json());
    auto order = Create<GoodsOrder>();
    std::string mark = "goods";
    for (const auto& line : lines)
        if (underWay_->insert(line->goods_id).second) {
            order->lines_.push_back(engine::Clone(line)); // the cart's own change meanwhile
            mark += " " + line->goods_id + " x" + ToText(line->goods_num);
        }
    order->bought_ = bought;
    order->refused_ = refused;
    auto start = [order] {
        order->loss_.Begin();
        return true;
    };
    auto request = [order](const Callback<Json>& granted, const Callback<Json>& no) {
        const Json known = order->TakeKnown();
        if (order->lines_.empty())
            return granted(known);
        SharedCall::Ask(PROTOCOLS::shopGoodsBuy, {{"goods_list", Written(order->lines_)}}, granted,
                        no, Asking::Unseen);
    };
    auto failed = [=](const Json& reply) {
        if (reply.IsNull())
            (*doubtful_)[mark] = order->lines_;
        OnRefused(order, reply);
    };
    Order::Send(request,
                {mark, [order](const Callback<Json>& found) { Look(order, found); }, start},
                Callback<Json>([order](const Json& reply) { order->OnBought(reply); }),
                Callback<Json>(failed));
}

static void TellBought(const GoodsOrder::Lines& lines) {
    std::vector<std::string> ids;
    for (const auto& line : lines)
        ids.insert(ids.end(), std::size_t(std::max(line->goods_num, 1)), line->goods_id);
    Watcher::Dispatch(GoodsOrder::Bought, ids);
}

// Takes out what was bought by an order that nobody knew of, together with other things or alone.
Json GoodsOrder::TakeKnown() {
    Json known = Json::Object();
    for (const auto& [mark, before] : Map<std::string, Lines>(*doubtful_)) {
        auto isIn = [&before](const auto& line) {
            return std::ranges::any_of(before, [&](const auto& one) {
                return one->goods_id == line->goods_id && one->goods_num == line->goods_num;
            });
        };
        if (std::ranges::none_of(lines_, isIn))
            continue;
        const Json found = Order::TakeKnown(mark);
        if (found.Size() == 0)
            continue;
        known = found;
        Lines rest;
        for (const auto& line : lines_)
            isIn(line) ? void(underWay_->erase(line->goods_id)) : rest.push_back(line);
        lines_ = rest;
        doubtful_->erase(mark);
        TellBought(before);
    }
    return known;
}

void GoodsOrder::SendForAdvert(const std::string& goodsId, const Callback<Json>& given,
                               const Callback<Json>& refused) {
    auto isGiven = [=](const Json& goods) {
        return goods["goods_id"].AsText() == goodsId && goods["haved"].AsInt() == 1;
    };
    auto tell = [=](const Json& reply) {
        TellBought(Of(goodsId));
        given(reply);
    };
    Order::Send(
        PROTOCOLS::shopGoodsBuyFromAdvert, {{"goods_id", goodsId}},
        Order::In("advert " + goodsId,
                  {PROTOCOLS::shopGoodsCart, {{"goods_list", Written(Of(goodsId))}}, "goods_list"},
                  isGiven),
        Callback<Json>(tell), refused);
}

void GoodsOrder::End() {
    for (const auto& line : lines_)
        underWay_->erase(line->goods_id);
}

void GoodsOrder::OnBought(const Json& reply) {
    if (reply["cjb"].IsNull() && reply["czs"].IsNull())
        Purse::Refresh(); // it was free, or the server doesn't tell
    End();
    ShopModel::Instance(); // hears of it, too, when no shop was open yet
    TellBought(lines_);
    for (const char* deed : {TaskFunID::BuySomeThing, TaskFunID::AchievementFirstBuy})
        Deeds::Tell(deed);
    auto cost = engine::FromJson<GoodsBuy>(reply);
    bought_(cost ? cost : Create<GoodsBuy>());
}

void GoodsOrder::OnNotBought(const Json& reply) {
    End();
    refused_(reply);
    if (reply.Size() > 0 && !Purse::IsTooLittle(reply)) // it may be sold out
        Watcher::Dispatch(ShopModel::PricesChanged);
}

// -- No answer, or a no ------------------------------------------------------------------------------------------

void GoodsOrder::SayRefused(const Json& reply) {
    if (!WebManager::HasSaidWhy(reply))
        Toast("购买失败");
}

// It may mean that it is the user's already.
void GoodsOrder::OnRefused(const Shared<GoodsOrder>& order, const Json& reply) {
    auto end = [=](const Json& found) {
        found["haved"].AsInt() == 1 ? order->OnBought(found) : order->OnNotBought(reply);
    };
    if (Purse::IsTooLittle(reply))
        Purse::Refresh();
    if (Purse::IsTooLittle(reply) || reply.Size() == 0)
        return end(Json());
    order->loss_.Settle({}); // a no has cost nothing
    Look(order, Callback<Json>(end));
}

// All of an order is bought, or nothing. Things that one has once tell it themselves; of others the purse does.
void GoodsOrder::Look(const Shared<GoodsOrder>& order, const Callback<Json>& found) {
    auto look = [=](const Json& cart) {
        const auto goods = SharedCall::Rows<GoodBase>(cart["goods_list"]);
        Purse::Money cost;
        std::size_t owned = 0;
        for (const auto& line : order->lines_) {
            auto isIt = [&](const auto& one) { return one->goods_id == line->goods_id; };
            auto one = std::ranges::find_if(goods, isIt);
            if (one == goods.end())
                continue; // it isn't sold any more
            owned += (*one)->haved == 1;
            ((*one)->IsJb() ? cost.coins : cost.diamonds) += (*one)->Price() * line->goods_num;
        }
        const bool ownsAll = owned >= order->lines_.size();
        auto compare = [=](const std::optional<Purse::Money>& paid) {
            if (ownsAll)
                order->loss_.Settle(cost);
            if (!paid)
                return found(ownsAll ? Json::Object({{"haved", 1}}) : Json());
            // As an offer it costs less, and the server may not tell a price any more.
            const bool isPaid = owned > 0 || goods.empty()
                                    ? paid->coins > 0 || paid->diamonds > 0
                                    : *paid == cost && cost != Purse::Money();
            if (ownsAll || isPaid)
                return found(Json::Object(
                    {{"haved", int(ownsAll)}, {"cjb", paid->coins}, {"czs", paid->diamonds}}));
            found(*paid == Purse::Money() ? Json::Object() : Json());
        };
        order->loss_.Ask(Callback<std::optional<Purse::Money>>(compare));
    };
    // None of it may be sold any more, and the purse still tells whether it has changed.
    auto unsold = [=](const Json& refusal) { refusal.IsNull() ? found(Json()) : look(refusal); };
    SharedCall::Ask(PROTOCOLS::shopGoodsCart, {{"goods_list", Written(order->lines_)}},
                    Callback<Json>(look), Callback<Json>(unsold), Asking::Quiet);
}
