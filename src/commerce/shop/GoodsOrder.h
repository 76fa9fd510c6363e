// GoodsOrder: buys goods. Whatever sells something sends one.
//
//   GoodsOrder::Send(GoodsOrder::Of(goods->goods_id), {this, &GoodsPage::OnBought}, {this, &GoodsPage::OnRefused});
//
// Pages that show goods hear `Bought`, wherever it was, and so does the cart. After a refusal, or without an answer, they
// hear ShopModel::PricesChanged and ask anew, so they show what is the user's. Who lacks the money reads so; see also
// Purse::CanPay.
#pragma once

#include "commerce/shop/GoodsSaveData.h"
#include "commerce/shop/ShopRecords.h"
#include "core/events/Watcher.h"

namespace GoodsOrder {
using Lines = List<Shared<GoodsSaveData>>;

// An id for each piece.
inline constexpr Event<std::vector<std::string>> Bought{"GoodsOrder.Bought"};

// `refused` gets the reply, null when there was none. Lines of the same goods, such as the pieces of a suit, are one.
void Send(const Lines& lines, const Callback<Shared<GoodsBuy>>& bought,
          const Callback<Json>& refused = {});
// What the user gets for having watched an advert.
void SendForAdvert(const std::string& goodsId, const Callback<Json>& given,
                   const Callback<Json>& refused);
Lines Of(const std::string& goodsId, int number = 1);
void SayRefused(const Json& reply); // to the user, unless they have read it already
} // namespace GoodsOrder
