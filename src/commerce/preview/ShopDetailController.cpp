/*
 * Opens and closes the page of one of the goods when messages ask for it. An opening goes through
 * upright_ to the view, which hands the goods to the UIShopDetail in its frame; when that has
 * nothing to go back to, it sends the message that closes the page. Goods known only by their id
 * are fetched first and then take the same way.
 */
#include "commerce/preview/ShopDetailController.h"

#include "commerce/dialog/WhenElsewhere.h"
#include "commerce/preview/UIShopDetail.h"
#include "commerce/shop/ShopController.h"
#include "commerce/shop/ShopProxy.h"
#include "room/RoomDoors.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UILoading.h"
#include "ui/stack/UIManager.h"

DESCRIBE(ShopDetailView, brask::uikit::BaseView)
DESCRIBE(ShopDetailController, brask::uikit::BaseController)

using brask::uikit::UIManager;

// -- The page ------------------------------------------------------------------------------------------------------

void ShopDetailView::OnCreate() {
    BaseView::OnCreate();
    Frame()->Get<UIShopDetail>()->left = {
        this, [this] { SendMessage(GameCustomEvent::CLOSE_SHOPDETAIL_VIEW); }};
}

void ShopDetailView::OnOpen(const Shared<GoodBase>& goods) {
    Frame()->Get<UIShopDetail>()->Open(goods);
}

// -- Opening and closing it ----------------------------------------------------------------------------------------

void ShopDetailController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_SHOPDETAIL_VIEW, {this, &ShopDetailController::OnOpenShopDetail});
    BindMsg(GameCustomEvent::CLOSE_SHOPDETAIL_VIEW, {this, &ShopDetailController::OnCloseView});
    WhenElsewhere(this, {this, &ShopDetailController::Leave});
}

void ShopDetailController::OnOpenShopDetail(const Any& data) {
    auto goods = data.As<Shared<GoodBase>>();
    if (!goods->IsForUser()) {
        Toast("与当前性别不符");
        // The member is emptied before the call runs, so it runs once and may set a new one
        // itself.
        return std::exchange(genderCall, {})();
    }
    // The page opens only when upright_ runs this, so mView can still be null after the message
    // has been handled.
    auto open = [=, this] {
        UIManager::Open(mView, EnumUIView::ShopDetailView);
        mView->OnOpen(goods);
    };
    upright_.Begin({this, open});
}

void ShopDetailController::OnCloseView() {
    // Leave comes here whether or not a page was ever opened.
    if (!mView)
        return;
    UIManager::Inst()->CloseView(mView);
    // Handed over and emptied in one step, so a later closing can't run the same call again.
    upright_.End(std::exchange(mCloseCall, {}));
}

void ShopDetailController::Leave() {
    upright_.Forget();
    OnCloseView();
}

// -- By its id -----------------------------------------------------------------------------------------------------

void ShopController::OpendDetail(const std::string& goods_id, const Callback<>& closeCb) {
    auto sign = std::make_shared<Awaited>(); // ends with the request
    sign->Set(true);
    // The capture keeps `sign` alive for as long as this callback exists, whether it gets called
    // or is dropped.
    auto open = [sign, closeCb](const Shared<GoodDetail>& goods) {
        if (goods->IsForUser()) // for the other body no page opens, so none closes
            ShopDetailController::Instance()->SetCloseCall(closeCb);
        OpenDetail(goods);
    };
    ShopProxy::ShopGoodsInfo(goods_id, RoomDoors::IfStill(Callback<Shared<GoodDetail>>(open)),
                             &ShopProxy::SayGone);
}
