// ShopControl: the shop as the application's forms know it. It has no pages and no cart of its own: all of it leads to
// ShopController's.
// Not in use yet: OpenShopCartPreview, RotatePreviewGo.
#pragma once

#include "commerce/shop/ShopController.h"
#include "commerce/shop/ShopModel.h"
#include "core/Singleton.h"

namespace VantaClient {

class ShopControl final : public CSingletion<ShopControl> {
    DESCRIBED(ShopControl)

    static void ChangeTitle(int type); // the goods_type_id of one
    static void OpenSub(ShopController::Sub which);
    static void OpenSub(const std::string& goods_name);
    static void OpenSubBySift();
    static void OpenFilter();
    static void OpenDetail(const Shared<GoodBase>& goodBase);

    // On the user, or in a window. Without goods it is what they have on.
    static void OpenPreview(const Shared<GoodBase>& goodBase);
    static void OpenShopCartPreview(const Shared<GoodBase>& goodBase = nullptr);
    static void RotatePreviewGo(float offset); // as a finger does that moves so far
    static void ResetPreviewCamera();
    static void ClearPreviewCloth(); // takes it all off again

    static void OpenShopCart();
    static void BuyGoods(const List<Shared<GoodsSaveData>>& select);
    static void Back();
    static void SwitchCollect(const std::string& goods_id);
    static void OnViewClose() { ClearPreviewCloth(); }
};

} // namespace VantaClient
