#include "commerce/showcase/CommodityShowcaseController.h"

#include "commerce/showcase/CommodityShowcaseProxy.h"
#include "commerce/showcase/CommodityShowcaseView.h"
#include "components/shopping/GeneralBuyComponent.h"
#include "core/events/MessageTypes.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/EnumgGameProxy.h"
#include "ui/stack/UIManager.h"

DESCRIBE(CommodityShowcaseController, brask::uikit::BaseController)

void CommodityShowcaseController::Init() {
    BaseController::Init();
    instance = this;
    using C = CommodityShowcaseController;
    BindMsg(GameCustomEvent::OPEN_CommodityShowcase_VIEW, {this, &C::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_CommodityShowcase_VIEW, {this, &C::OnCloseView});
    Watcher::On(MessageTypes::GeneralBuyEvent, {this, &C::EnterCommodityShowcase});
    Watcher::On(MessageTypes::ShowCommodityShowcase, {this, &C::ShopGoodsListByGoodsids});
    Watcher::On(MessageTypes::SceneQuit, {this, &C::OnSceneQuit});
}

// The last of them comes first.
void CommodityShowcaseController::EnterCommodityShowcase(const Ref<GeneralBuyComponent>& thing) {
    if (thing == mbuyComp)
        return;
    std::string ids;
    for (const auto& item : thing->data->shopItems)
        if (item && !item->id.empty())
            ids = std::string(item->id) + (ids.empty() ? "" : ",") + ids;
    if (ids.empty())
        return Log::Warning("商品不包含数据");
    mbuyComp = thing;
    ShopGoodsListByGoodsids(ids);
}

void CommodityShowcaseController::ShopGoodsListByGoodsids(const std::string& ids) {
    auto open = [this, asked = ++asked_](const Json& reply) {
        if (asked == asked_)
            OnOpenView(reply);
    };
    auto refused = [this, asked = asked_](const Json&) {
        if (asked == asked_)
            mbuyComp = nullptr;
    };
    GetProxy(EnumgGameProxy::CommodityShowcaseProxy)
        .As<CommodityShowcaseProxy>()
        ->ShopGoodsListByGoodsids(ids, {this, open}, {this, refused});
}
void CommodityShowcaseController::OnSceneQuit() {
    ++asked_;
    OnCloseView(false);
}

void CommodityShowcaseController::OnOpenView(const Any& reply) {
    if (!mView)
        mView = brask::uikit::UIManager::Inst()
                    ->PushView(EnumUIView::CommodityShowcaseView)
                    .As<CommodityShowcaseView>();
    if (mView)
        mView->ShowAllData(reply.As<Json>());
}

void CommodityShowcaseController::OnCloseView(const Any& isBought) {
    if (mView)
        std::exchange(mView, nullptr)->Close();
    if (auto thing = std::exchange(mbuyComp, nullptr))
        thing->ResetUI();
    std::exchange(mBuyCall, {})(isBought.As<bool>());
}
