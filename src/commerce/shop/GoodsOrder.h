// GoodsOrder: buys goods. Whatever sells something sends one, so nothing is paid for twice: what is being bought can't
// be ordered again before the answer, and after a lost one the server is asked what the user has now.
//
//   GoodsOrder::Send(GoodsOrder::Of(goods->goods_id), {this, &GoodsPage::OnBought}, {this, &GoodsPage::OnRefused});
//
// Pages that show goods hear `Bought`, wherever it was, and so does the cart. Who lacks the money reads so; see also
// Purse::CanPay.
#pragma once

#include "commerce/payment/Purse.h"
#include "commerce/shop/GoodsSaveData.h"
#include "commerce/shop/ShopRecords.h"
#include "core/events/Watcher.h"

class GoodsOrder final : public Record {
    DESCRIBED(GoodsOrder)
    using Lines = List<Shared<GoodsSaveData>>;

    // An id for each piece.
    static constexpr Event<std::vector<std::string>> Bought{"GoodsOrder.Bought"};

    // `refused` gets the reply, null when there was none. It runs at once, with null, for what is being bought. Lines of
    // the same goods, such as the pieces of a suit, are one.
    static void Send(const Lines& lines, const Callback<Shared<GoodsBuy>>& bought,
                     const Callback<Json>& refused = {});
    // What the user gets for having watched an advert.
    static void SendForAdvert(const std::string& goodsId, const Callback<Json>& given,
                              const Callback<Json>& refused);
    static bool IsUnderWay(const std::string& goodsId);
    static Lines Of(const std::string& goodsId, int number = 1);
    static void SayRefused(const Json& reply); // to the user, unless they have read it already

private:
    static void OnRefused(const Shared<GoodsOrder>& order, const Json& reply);
    static void Look(const Shared<GoodsOrder>& order, const Callback<Json>& found);
    Json TakeKnown();
    void OnBought(const Json& reply);
    void OnNotBought(const Json& reply);
    void End();

    Lines lines_;
    Purse::Loss loss_;
    Callback<Shared<GoodsBuy>> bought_;
    Callback<Json> refused_;
    static inline PerWorld<std::set<std::string>> underWay_; // ids of goods
    static inline PerWorld<Map<std::string, Lines>>
        doubtful_; // of orders without an answer, by mark
};
