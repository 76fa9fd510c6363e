// ShopTwoControl: opens the shop's second-level page in the middle of its first one: with all goods of a kind, whose
// place comes with Open_ShopTwoView, or with what was found. Close_ShopTwoView leads back.
#pragma once

#include "commerce/shop/ShopProxy.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class ShopTwoView;

class ShopTwoControl final : public brask::uikit::BaseController {
    DESCRIBED(ShopTwoControl)

    static Ref<ShopTwoControl> Instance() { return instance_; }
    void Init() override;

    void Open(const ShopProxy::Wanted& wanted, const std::string& title = "");
    void Close();

    // What was asked for before is there at once, until prices or what is left may have changed.
    void GetTypeTwo(const std::string& type_id, const Callback<List<Shared<tab_list>>>& callback,
                    const Callback<Json>& refused);
    void GetShop(const ShopProxy::Wanted& wanted, int page, int pageSize,
                 const Callback<Shared<GoodsPage>>& callback, const Callback<Json>& refused);
    void ForgetGoods();

private:
    void open_ShopTwoView(const Any& place);
    void OnBought(const std::vector<std::string>&) { ForgetGoods(); }

    static inline Ref<ShopTwoControl> instance_;
    Ref<ShopTwoView> shopTwoView;
    Map<std::string, List<Shared<tab_list>>> typeTwoCache; // by type_id
    Map<std::string, Shared<GoodsPage>> goodsListCache;    // by what was asked for
    double forgotten_ = 0;                                 // when they last were
};

class ShopTwoView final : public brask::uikit::BaseView {
    DESCRIBED(ShopTwoView)
    ShopTwoView() : BaseView({.mPrefabPath = "ShopNew/UIShopTwo", .mIsChildView = true}) {}
};
