// ShopDetailController: opens the page of one of the goods, from anywhere:
//
//   ShopDetailController::Instance()->SetCloseCall({this, &Profile::ShowAgain}); // if one has to know
//   SendMessage(GameCustomEvent::OPEN_SHOPDETAIL_VIEW, goods);
//
// Not in use yet: SetGenderCall.
#pragma once

#include "commerce/dialog/Upright.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class GoodBase;

class ShopDetailView final : public brask::uikit::BaseView {
    DESCRIBED(ShopDetailView)
    ShopDetailView()
        : BaseView({.mPrefabPath = "Shop/UIShopDetail",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}

    void OnCreate() override;
    void OnOpen(const Shared<GoodBase>& goods);
};

class ShopDetailController final : public brask::uikit::BaseController {
    DESCRIBED(ShopDetailController)

    static Ref<ShopDetailController> Instance() { return instance; }
    void Init() override;

    // Each runs once: when the goods are for the other body, so that no page opens; after the page has closed.
    void SetGenderCall(const Callback<>& action) { genderCall = action; }
    void SetCloseCall(const Callback<>& action) { mCloseCall = action; }

private:
    void OnOpenShopDetail(const Any& goods);
    void OnCloseView();
    void Leave();

    static inline Ref<ShopDetailController> instance;
    Ref<ShopDetailView> mView;
    Callback<> genderCall, mCloseCall;
    Upright upright_;
};
