/*
 * Passes the forms' calls on to ShopController and keeps no state itself. Only previews are
 * decided here: goods go onto the user through ShopLook, into a ShopPreview window or to their
 * detail page. The camera and finger calls act on the GoodsStage found in the shop's view.
 */
#include "commerce/shop/ShopControl.h"

#include "commerce/preview/GoodsStage.h"
#include "commerce/preview/ShopPreview.h"
#include "commerce/shop/ShopLook.h"
#include "commerce/shop/ShopView.h"
#include "ui/widgets/PaintFingerController.h"

namespace VantaClient {

DESCRIBE(ShopControl, Object)

void ShopControl::ChangeTitle(int type) { ShopController::Instance()->ChangeTitle(ToText(type)); }
void ShopControl::OpenSub(ShopController::Sub which) { ShopController::OpenSub(which); }
void ShopControl::OpenSub(const std::string& goods_name) { ShopController::OpenSub(goods_name); }
void ShopControl::OpenSubBySift() { ShopController::OpenSubBySift(); }
void ShopControl::OpenFilter() { ShopController::Instance()->OpenFilter(); }
void ShopControl::OpenDetail(const Shared<GoodBase>& goodBase) {
    ShopController::OpenDetail(goodBase);
}
void ShopControl::OpenPreview(const Shared<GoodBase>& goodBase) {
    // Clothes for the other body fail this test and, not being furniture, end at the detail page.
    // The goods must not be null here.
    if (ShopLook::CanWear(*goodBase) && goodBase->IsForUser())
        ShopLook::Instance()->Wear(goodBase);
    else if (goodBase->Is(GoodBase::SceneElement))
        ShopPreview::Open(goodBase);
    else
        OpenDetail(goodBase);
}
void ShopControl::OpenShopCart() { ShopController::Instance()->OpenShopCart(); }
void ShopControl::BuyGoods(const List<Shared<GoodsSaveData>>& select) {
    ShopController::BuyGoods(select);
}
void ShopControl::Back() { ShopController::Back(); }
void ShopControl::SwitchCollect(const std::string& goods_id) {
    ShopController::SwitchCollect(goods_id);
}

// -- What the user has on there ----------------------------------------------------------------------------------

static Ref<GoodsStage> Stage() {
    // View() opens the shop if need be, so even resetting the camera can bring it up. The stage is
    // found while inactive too.
    return ShopController::Instance()->View()->Frame()->GetBelow<GoodsStage>(Inactive::Include);
}

void ShopControl::OpenShopCartPreview(const Shared<GoodBase>& goodBase) {
    if (goodBase)
        OpenPreview(goodBase);
    ResetPreviewCamera();
}
void ShopControl::RotatePreviewGo(float offset) {
    Stage()->Get<PaintFingerController>()->SingleFingerMoveAction({offset, 0});
}
void ShopControl::ResetPreviewCamera() { Stage()->SeeAll(); }
void ShopControl::ClearPreviewCloth() { ShopLook::Instance()->Clear(); }

} // namespace VantaClient
