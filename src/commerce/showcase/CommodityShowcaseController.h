// CommodityShowcaseController: a small shop inside a scene, for the few goods that are offered there. Things that sell
// something open it, and whoever has the goods at hand or knows their ids.
#pragma once

#include "core/util/Latest.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"

class CommodityShowcaseView;
class GeneralBuyComponent;
class ScreenUIIconSet2;

// Kept for scripts, which find it by its id.
class CommodityShowcaseDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(CommodityShowcaseDataModel)
};

class CommodityShowcaseController final : public brask::uikit::BaseController {
    DESCRIBED(CommodityShowcaseController)

    static Ref<CommodityShowcaseController> GetInstance() { return instance; }

    void Init() override;
    // Once, when it closes: whether something was bought.
    void SetCallAction(const Callback<bool>& action) { mBuyCall = action; }
    // The newbie guide gives these away, once, also to who has them. Ids with commas between them.
    std::string TakeGuideGoodIds() { return std::exchange(mGuideGoodIds, {}); }

private:
    void InitCommodityShowcase(const Ref<GeneralBuyComponent>& thing);
    void EnterCommodityShowcase(const Ref<GeneralBuyComponent>& thing, std::string ids);
    void InitTQvTriggerEvent(const Ref<ScreenUIIconSet2>& icon);
    void ShowCommodityShowcaseUpdate(); // the guide points at the last thing that the user came to
    void PointAtIt();
    void ShopGoodsListByGoodsids(const std::string& ids);
    void OnOpenView(const Any& reply);
    void OnCloseView(const Any& isBought);
    void LeaveThing();
    void OnSceneQuit();

    static inline Ref<CommodityShowcaseController> instance;
    Ref<CommodityShowcaseView> mView;
    Ref<GeneralBuyComponent> mbuyComp; // whose goods show
    Ref<ScreenUIIconSet2> muIIconSet2; // over a thing that sells something
    std::string mGuideGoodIds;
    Callback<bool> mBuyCall;
    Latest asked_{this};
};
