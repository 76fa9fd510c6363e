// ShopLook: the shop's goods that the user has on there, to see how they look together, and what those cost.
//
//   ShopLook::Instance()->Wear(hat); // another hat comes off
//   Watcher::On(ShopLook::Changed, {this, &ShopStage::OnLook});
#pragma once

#include "commerce/shop/GoodBase.h"
#include "core/Singleton.h"
#include "core/events/Watcher.h"
#include "net/http/UntilThere.h"

class ShopLook final : public CSingletion<ShopLook> {
    DESCRIBED(ShopLook)
    using Goods = List<Shared<GoodBase>>;

    static constexpr Event<> Changed{"ShopLook.Changed"}; // or some of it is the user's now

    static bool CanWear(const GoodBase& goods); // the rest has only its page
    const Goods& Worn() const { return worn_; } // the last one was put on last
    bool Has(const std::string& goodsId) const;
    void Wear(const Shared<GoodBase>& goods);
    void TakeOff(const std::string& goodsId);
    void Clear();

    Goods ForSale() const; // what of it they don't have yet
    struct Sum {
        int coins = 0, diamonds = 0;
    };
    Sum Cost() const;

protected:
    void Constructed() override;

private:
    void OnBought(const std::vector<std::string>&) { Watcher::Dispatch(Changed); }
    void OnPrices();

    Goods worn_;
    UntilThere prices_{this}; // that have changed
};
