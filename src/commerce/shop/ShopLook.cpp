/*
 * Keeps the goods that the user tries on together, in the order they were put on, with none that
 * take each other's place. Wear, TakeOff and Clear change the list and dispatch Changed; purchases
 * and new prices end in the same event, because ForSale and Cost depend on them.
 */
#include "commerce/shop/ShopLook.h"

#include "avatar/body/CombineSkinMesh.h"
#include "commerce/preview/GoodsLook.h"
#include "commerce/shop/GoodsOrder.h"
#include "commerce/shop/ShopModel.h"
#include "commerce/shop/ShopProxy.h"

DESCRIBE(ShopLook, Object)

void ShopLook::Constructed() {
    ShopModel::Instance(); // made first: it has to know of a purchase before this
    Watcher::On(GoodsOrder::Bought, {this, &ShopLook::OnBought});
    Watcher::On(ShopModel::OwnsMore, [] { Watcher::Dispatch(Changed); });
    Watcher::On(ShopModel::PricesChanged, {this, &ShopLook::OnPrices});
}

void ShopLook::OnPrices() {
    // The answer comes later, when worn_ may differ, so the list as it was when asking is copied
    // along for comparison.
    auto came = [this, asked = worn_](const Goods& told) {
        ShopProxy::RenewOffered(worn_, asked, told);
        Watcher::Dispatch(Changed);
    };
    ShopProxy::AskAgain(prices_, worn_, {this, came});
}

bool ShopLook::CanWear(const GoodBase& goods) {
    return GoodsLook::IsWorn(goods) || GoodsLook::IsFace(goods);
}

bool ShopLook::Has(const std::string& goodsId) const {
    return std::ranges::any_of(worn_,
                               [&](const auto& goods) { return goods->goods_id == goodsId; });
}

// Whether one of them takes the other's place.
static bool Excludes(const GoodBase& one, const GoodBase& other) {
    using namespace GoodsLook;
    // Two faces clash only when they are of the same type.
    if (IsFace(one) && IsFace(other))
        return one.face->face_type_id == other.face->face_type_id;
    if (!IsWorn(one) || !IsWorn(other))
        return false;
    auto gone = VantaClient::CombineSkinMesh::Excluded(SlotOf(one));
    // Its own slot is added, so that a second piece for one slot replaces the first. The slots
    // pushed out are those of `one`, so the newcomer has to come first.
    gone.push_back(SlotOf(one));
    return std::ranges::find(gone, SlotOf(other)) != gone.end();
}

void ShopLook::Wear(const Shared<GoodBase>& goods) {
    // Goods exclude themselves too, so clearing comes before adding; putting on the same goods
    // again just moves them to the end.
    std::erase_if(worn_, [&](const auto& other) { return Excludes(*goods, *other); });
    worn_.push_back(goods);
    Watcher::Dispatch(Changed);
}

void ShopLook::TakeOff(const std::string& goodsId) {
    if (std::erase_if(worn_, [&](const auto& goods) { return goods->goods_id == goodsId; }) > 0)
        Watcher::Dispatch(Changed);
}

void ShopLook::Clear() {
    // The list is already empty when listeners hear of it, and an empty one causes no event.
    if (!std::exchange(worn_, {}).empty())
        Watcher::Dispatch(Changed);
}

ShopLook::Goods ShopLook::ForSale() const {
    Goods rest;
    for (const auto& goods : worn_)
        if (!ShopModel::Instance()->Owns(*goods))
            rest.push_back(goods);
    return rest;
}

ShopLook::Sum ShopLook::Cost() const {
    Sum sum;
    // Coins and diamonds are summed apart: 100 and 50 coins with 20 diamonds give 150 and 20.
    for (const auto& goods : ForSale())
        (goods->IsJb() ? sum.coins : sum.diamonds) += goods->Price();
    return sum;
}
