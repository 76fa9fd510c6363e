/*
 * Opens, hides and closes the shop's view, and leads from there to lists, filter, details and
 * purchases. Messages bound in Init and direct calls meet in the same mShopView, which View()
 * opens on demand. What is shown, such as titles, the selected kind and the history, is kept in
 * ShopModel; ShopProxy asks the server, and its answers go on to the view in callbacks.
 */
#include "commerce/shop/ShopController.h"

#include "commerce/cart/ShopCartView.h"
#include "commerce/dialog/WhenElsewhere.h"
#include "commerce/payment/Purse.h"
#include "commerce/shop/GoodsOrder.h"
#include "commerce/shop/ShopModel.h"
#include "commerce/shop/ShopProxy.h"
#include "commerce/shop/ShopTwoControl.h"
#include "commerce/shop/ShopView.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/text/PeersText.h"
#include "hub/HomeBannerData.h"
#include "hub/HomeTab.h"
#include "ui/dialogs/SayWhy.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(ShopController, brask::uikit::BaseController)

using brask::uikit::EnumViewEvent, brask::uikit::UIManager;

void ShopController::Init() {
    BaseController::Init();
    // The static methods reach the controller through this, so Back and OpenSub need Init to have
    // run.
    instance_ = this;
    BindMsg(GameCustomEvent::OPEN_SHOP_VIEW, {this, &ShopController::OnOpenShopView});
    BindMsg(GameCustomEvent::OPEN_SHOP_VIEW_FORMCENTER,
            {this, &ShopController::OnOpenShopViewFromCenter});
    BindMsg(GameCustomEvent::CLOSE_SHOP_VIEW, {this, &ShopController::OnCloseView});
    BindMsg(GameCustomEvent::OPEN_SHOPSCENEPREVIEW,
            {this, &ShopController::OnOpenShopScenePreview});
    BindMsg(GameCustomEvent::CLOSE_Decoration_VIEW,
            {this, &ShopController::OnCLOSE_Decoration_VIEW});
    Watcher::On(MessageTypes::NewSend_SceneJump, {this, &ShopController::LeaveScene});
    WhenElsewhere(this, &ShopCartView::Leave);
}

// -- The page itself -----------------------------------------------------------------------------------------------

void ShopController::OnOpenShopView() {
    *ShopView::IsFromMycenter = false;
    ShopTwoControl::Instance()->ForgetGoods(); // what is left may have changed since
    UIManager::Open(mShopView, EnumUIView::ShopView);
    mShopView->Begin();
    Purse::Refresh(); // and whether they are VIP by now, for whom some things cost less
}

void ShopController::OnOpenShopViewFromCenter(const Any&) {
    // Opening sets IsFromMycenter to false, so it can become true only afterwards.
    OnOpenShopView();
    *ShopView::IsFromMycenter = true;
}

Ref<ShopView> ShopController::View() {
    // Only a missing view goes through the full opening, with its reset of IsFromMycenter and
    // refresh of the purse. A hidden one is just shown again.
    if (!mShopView)
        OnOpenShopView();
    mShopView->Show();
    return mShopView;
}

void ShopController::OnCloseView(const Any& destroys) {
    if (!mShopView)
        return;
    // With false the view is only hidden and stays in mShopView, for View() to bring back.
    if (destroys.As<bool>())
        UIManager::Close(mShopView);
    else
        mShopView->Hide();
}

// After decorating, the user is back on their own page.
void ShopController::OnCLOSE_Decoration_VIEW() {
    if (GetView(EnumUIView::HomeView))
        SendMessage(GameCustomEvent::Home_Show_Tab, HomeTab::my);
}

// -- What it shows -------------------------------------------------------------------------------------------------

void ShopController::GetTabTypes(const Callback<>& callback, const Callback<Json>& refused) {
    // The first title is there before the server has answered, so only a second one shows that the
    // rest is loaded.
    if (ShopModel::Instance()->titles.size() > 1)
        return callback();
    auto keep = [callback](const List<Shared<ShopTitle>>& titles) {
        auto model = ShopModel::Instance();
        // Cuts back to that first title before adding the answer. Two calls may both ask before
        // either answer is in; with three titles from the server the list still ends at four, not
        // seven.
        model->titles.resize(1);
        for (const auto& title : titles)
            model->titles.push_back(title);
        callback();
    };
    ShopProxy::GetShopTitle(Callback<List<Shared<ShopTitle>>>(keep), refused);
}

// The view may be new and its titles unknown, so the change waits for GetTabTypes. If the titles
// can't be loaded, the page stays as it is.
void ShopController::ChangeTitle(const std::string& type) {
    auto view = View();
    GetTabTypes({view.Get(), [view, type] { view->ChangeTitle(type); }});
}

void ShopController::OpenSub(Sub which) {
    // Without a selected kind, OfKind does nothing; Recommended doesn't need one.
    const auto& kind = ShopModel::Instance()->curSelectGoodsType;
    if (which == Sub::Recommended)
        ShopTwoControl::Instance()->Open({.recommend = "1"}, Translated("推荐商品"));
    else if (kind)
        instance_->SendMessage(GameCustomEvent::Open_ShopTwoView, kind->Place());
}

void ShopController::OpenSub(const std::string& goods_name) {
    ShopTwoControl::Instance()->Open({.goods_name = goods_name},
                                     engine::PeersText("“" + goods_name + "”"));
}

void ShopController::OpenSubBySift() {
    ShopTwoControl::Instance()->Open(
        {.sift = engine::ToJson(ShopModel::Instance()->siftData).Write()}, Translated("筛选结果"));
}

void ShopController::OpenFilter() {
    auto view = View(); // one that opens later didn't ask for this
    // Runs when the server answers. By then the user may have hidden the shop or gone to another
    // of its pages, and the filter must not open over that.
    auto open = [view](const Shared<FilterCondition>& condition) {
        if (view->IsShow() && ShopModel::Instance()->curViewType == ShopViewType::Main) // still
            view->OpenFilterView(condition);
    };
    auto refused = [](const Json& reply) { SayFailed(reply, "加载失败"); };
    ShopProxy::ShopGoodsCondition({view.Get(), open}, {view.Get(), refused});
}

void ShopController::Back() {
    // The history is popped only if there is a view to show the page, so a call without one
    // doesn't use up a step.
    if (instance_->mShopView)
        instance_->mShopView->OpenView(ShopModel::Instance()->PopHistory(), ShopView::Way::Back);
}

// -- Goods ---------------------------------------------------------------------------------------------------------

void ShopController::OpenDetail(const Shared<GoodBase>& goods) {
    ::SendMessage(GameCustomEvent::OPEN_SHOPDETAIL_VIEW, goods);
}

void ShopController::SwitchCollect(const std::string& goods_id) {
    ShopProxy::ShopGoodsCollect(goods_id);
}

void ShopController::BuyGoods(const List<Shared<GoodsSaveData>>& select,
                              const Callback<Shared<GoodsBuy>>& callback) {
    // An empty selection sends no request: it goes straight to SayRefused with a null reply.
    GoodsOrder::Send(select, callback, &GoodsOrder::SayRefused);
}

void ShopController::OpenDetail_Other(const Shared<JumpTabData>& jumpTabData) {
    int gender = engine::ToInt(jumpTabData->gender);
    // Compares the gender that came with the banner, so a mismatch ends in a message before the
    // goods are opened. Gender::Both passes for everyone.
    if (gender != Gender::Both && gender != MainAccountData::Instance()->userMould->mould_gender)
        return Toast("性别不同");
    OpendDetail(jumpTabData->id);
}
