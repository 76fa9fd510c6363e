// ShopController: opens the shop, and the goods in it. Others open it by messages: OPEN_SHOP_VIEW, OPEN_SHOPDETAIL_VIEW
// with a GoodBase, ON_WISHLIST_OPEN with whose wishes; and the cart here.
#pragma once

#include "ui/mvc/BaseController.h"

class GoodBase;
class GoodDetail;
class GoodsBuy;
class GoodsSaveData;
class JumpTabData;
class ShopTitle;
class ShopView;

class ShopController final : public brask::uikit::BaseController {
    DESCRIBED(ShopController)

    static Ref<ShopController> Instance() { return instance_; }
    void Init() override;

    Ref<ShopView> View(); // opened, if it wasn't
    // The titles above its rows: at once when they are known.
    static void GetTabTypes(const Callback<>& callback, const Callback<Json>& refused = {});

    // -- Its pages; see ShopView -------------------------------------------------------------------------------
    void ChangeTitle(const std::string& type); // a goods_type_id
    // All of ShopModel::curSelectGoodsType, or what the shop recommends.
    enum class Sub { OfKind, Recommended };
    static void OpenSub(Sub which);
    static void OpenSub(const std::string& goods_name); // what has that in its name
    static void OpenSubBySift();                        // what ShopModel::siftData asks for
    void OpenFilter();
    static void Back(); // to the page before

    static void OpenDetail(const Shared<GoodBase>& goods);
    // By their id; the callback runs when the page has closed.
    static void OpendDetail(const std::string& goods_id, const Callback<>& closeCb = {});
    static void OpenDetail_Other(const Shared<JumpTabData>& jumpTabData); // what a banner shows
    static void SwitchCollect(const std::string& goods_id); // once more: it is no longer collected
    static void BuyGoods(const List<Shared<GoodsSaveData>>& select,
                         const Callback<Shared<GoodsBuy>>& callback = {});
    // Over whatever shows. Each callback runs once at most: when the user goes back, doesn't buy after all, has bought.
    void OpenShopCart(const Callback<>& closeCb = {}, const Callback<>& buyedNoJump = {},
                      const Callback<>& buyedJump = {});

    // -- Rooms that are for sale: one can walk in first ----------------------------------------------------------
    void JumpToScene(const Shared<GoodDetail>& goods_info);
    static bool IsVisiting(); // or on the way there
    void LeaveScene();
    static void ForgetScene(); // it ends, however the user has left it
    void LeaveSceneToShopCart(const Shared<GoodDetail>& goods_info);

private:
    void OnOpenShopView();
    void OnOpenShopViewFromCenter(const Any& showsBack);
    void OnCloseView(const Any& destroys);
    void OnOpenShopScenePreview(const Any& goods);
    void OnCLOSE_Decoration_VIEW();

    Ref<ShopView> mShopView;
    static inline Ref<ShopController> instance_;
};
