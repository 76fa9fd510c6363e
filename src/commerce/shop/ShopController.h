// ShopController: opens the shop, and the goods in it. Others open it by messages: OPEN_SHOP_VIEW, OPEN_SHOPDETAIL_VIEW
// with a GoodBase, ON_WISHLIST_OPEN with whose wishes; and the cart here.
#pragma once

#include "ui/mvc/BaseController.h"

class GoodBase;
class GoodDetail;
class JumpTabData;

class ShopController final : public brask::uikit::BaseController {
    DESCRIBED(ShopController)

    static Ref<ShopController> Instance() { return instance_; }
    void Init() override;

    static void OpenDetail(const Shared<GoodBase>& goods);
    static void OpenDetail_Other(const Shared<JumpTabData>& jumpTabData); // what a banner shows
    // Over whatever shows. Each callback runs once at most: when the user goes back, doesn't buy after all, has bought.
    void OpenShopCart(const Callback<>& closeCb = {}, const Callback<>& buyedNoJump = {},
                      const Callback<>& buyedJump = {});

    // -- Rooms that are for sale: one can walk in first ----------------------------------------------------------
    void JumpToScene(const Shared<GoodDetail>& goods_info);
    void LeaveScene();
    void LeaveSceneToShopCart(const Shared<GoodDetail>& goods_info);

private:
    static inline Ref<ShopController> instance_;
};
