/*
 * Opens the second-level page inside the shop's view and answers its list's questions from two
 * caches, or from ShopProxy when they hold nothing. Kinds stay cached once they came, while goods
 * are forgotten after a purchase or a change of prices. Refusals are passed on and never cached.
 */
#include "commerce/shop/ShopTwoControl.h"

#include "commerce/shop/GoodsOrder.h"
#include "commerce/shop/ShopController.h"
#include "commerce/shop/ShopModel.h"
#include "commerce/shop/ShopTwoList.h"
#include "commerce/shop/ShopView.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(ShopTwoControl, brask::uikit::BaseController)
DESCRIBE(ShopTwoView, brask::uikit::BaseView)

void ShopTwoControl::Init() {
    BaseController::Init();
    instance_ = this;
    BindMsg(GameCustomEvent::Open_ShopTwoView, {this, &ShopTwoControl::open_ShopTwoView});
    BindMsg(GameCustomEvent::Close_ShopTwoView, Callback<>(&ShopController::Back));
    Watcher::On(GoodsOrder::Bought, {this, &ShopTwoControl::OnBought});
    Watcher::On(ShopModel::PricesChanged, {this, &ShopTwoControl::ForgetGoods});
}

// "1_3_0_1": the kind, its second-level one, whether only what is recommended, and the source.
void ShopTwoControl::open_ShopTwoView(const Any& place) {
    auto parts = engine::Split(place.As<std::string>(), "_");
    // Padding makes all four indexes valid: "1_3" gives kind 1, second-level 3 and an empty
    // source.
    parts.resize(4);
    ShopProxy::Wanted wanted{
        .type_id = parts[0], .sub_type_id = parts[1], .third_type_id = "0", .source = parts[3]};
    // When left out, Wanted's own default stays.
    if (!parts[2].empty())
        wanted.recommend = parts[2];
    const char* title = wanted.recommend == "1" ? "推荐商品" : "全部商品";
    // For a kind the title stays empty, as the list puts the kind's name there itself. "0_0_1"
    // gets the title for recommended goods.
    Open(wanted, engine::ToInt(wanted.type_id) > 0 ? "" : Translated(title));
}

void ShopTwoControl::Open(const ShopProxy::Wanted& wanted, const std::string& title) {
    auto shop = ShopController::Instance()->View();
    if (!shopTwoView)
        shopTwoView = brask::uikit::UIManager::Inst()
                          ->CreateAndAddChildView(EnumUIView::ShopTwoView, {}, shop->Centre())
                          .As<ShopTwoView>();
    // Sub is the one type for which OpenView doesn't close this page again.
    shop->OpenView(ShopViewType::Sub);
    shopTwoView->Frame()->Get<ShopTwoList>()->Open(wanted, title);
}

void ShopTwoControl::Close() {
    // ShopView calls this on turns to its other pages and at its end, so it must do nothing when
    // no page is open.
    if (shopTwoView)
        std::exchange(shopTwoView, nullptr)->Close();
}

// -- What it shows ---------------------------------------------------------------------------------------------------

void ShopTwoControl::GetTypeTwo(const std::string& type_id,
                                const Callback<List<Shared<tab_list>>>& callback,
                                const Callback<Json>& refused) {
    // A hit calls back before this returns, so callers must be ready for the answer by then.
    if (const auto* known = typeTwoCache.Get(type_id))
        return callback(*known);
    auto keep = [=, this](const List<Shared<tab_list>>& types) {
        typeTwoCache[type_id] = types;
        callback(types);
    };
    ShopProxy::ShopGoodsTab(type_id, {this, keep}, refused);
}

void ShopTwoControl::ForgetGoods() {
    goodsListCache.clear();
    forgotten_ = Clock::SinceStart();
}

void ShopTwoControl::GetShop(const ShopProxy::Wanted& wanted, int page, int pageSize,
                             const Callback<Shared<GoodsPage>>& callback,
                             const Callback<Json>& refused) {
    const auto& user = *MainAccountData::Instance();
    // Gender and VIP level belong to the key, so goods asked for under others aren't reused. With
    // no name or sift, a key may read "1_3___0_1_1_2_5". The page size isn't in it, so callers
    // must agree on one.
    std::string key =
        engine::Join({wanted.type_id, wanted.sub_type_id, wanted.goods_name, wanted.sift,
                      wanted.recommend, wanted.source, ToText(page),
                      ToText(user.userMould->mould_gender), ToText(user.userBase->vip_level)},
                     "_");
    if (const auto* known = goodsListCache.Get(key))
        return callback(*known);
    auto keep = [=, this](const Shared<GoodsPage>& goods) {
        // An answer asked for before the last forgetting may hold old prices. Asked at 10,
        // forgotten at 12, come at 13: the caller still gets it, but it isn't kept.
        if (WebManager::AskedAt() >= forgotten_)
            goodsListCache[key] = goods;
        callback(goods);
    };
    ShopProxy::ShopGoodsList(wanted, page, pageSize, {this, keep}, refused);
}
