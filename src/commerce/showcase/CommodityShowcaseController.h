// CommodityShowcaseController: a small shop inside a scene, for the few goods that are offered there. Things that sell
// something open it, and whoever has the goods at hand or knows their ids.
#pragma once

#include "ui/mvc/BaseController.h"

class CommodityShowcaseView;
class GeneralBuyComponent;

class CommodityShowcaseController final : public brask::uikit::BaseController {
    DESCRIBED(CommodityShowcaseController)

    static Ref<CommodityShowcaseController> GetInstance() { return instance; }

    void Init() override;
    // Once, when it closes: whether something was bought.
    void SetCallAction(const Callback<bool>& action) { mBuyCall = action; }

private:
    void EnterCommodityShowcase(const Ref<GeneralBuyComponent>& thing);
    void ShopGoodsListByGoodsids(const std::string& ids);
    void OnOpenView(const Any& reply);
    void OnCloseView(const Any& isBought);
    void OnSceneQuit();

    static inline Ref<CommodityShowcaseController> instance;
    Ref<CommodityShowcaseView> mView;
    Ref<GeneralBuyComponent> mbuyComp; // whose goods show
    Callback<bool> mBuyCall;
    int asked_ = 0; // counts, so that answers for an earlier thing or room are known
};
