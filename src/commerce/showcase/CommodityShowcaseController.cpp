/*
 * Opens a small shop for goods named by a thing in the scene, by the newbie guide or by an event
 * with ids. All ways meet in ShopGoodsListByGoodsids, whose answer opens the view. mbuyComp holds
 * the thing whose goods are shown or asked for, until closing, a refusal or another thing releases
 * it through LeaveThing. Apart from this, it points the guide's hand at the icon that was last
 * reported.
 */
#include "commerce/showcase/CommodityShowcaseController.h"

#include "commerce/showcase/CommodityShowcaseProxy.h"
#include "commerce/showcase/CommodityShowcaseView.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "components/shopping/GeneralBuyComponent.h"
#include "config/tables/CfgManager.h"
#include "config/tables/rows/GuideRows.h"
#include "core/events/MessageTypes.h"
#include "net/http/SharedCall.h"
#include "tasks/NewbieGuideController.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/EnumgGameProxy.h"
#include "ui/stack/UIManager.h"
#include "util/CustomUtils.h"

DESCRIBE(CommodityShowcaseDataModel, brask::uikit::BaseModel)
DESCRIBE(CommodityShowcaseController, brask::uikit::BaseController)

void CommodityShowcaseController::Init() {
    BaseController::Init();
    instance = this;
    using C = CommodityShowcaseController;
    BindMsg(GameCustomEvent::OPEN_CommodityShowcase_VIEW, {this, &C::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_CommodityShowcase_VIEW, {this, &C::OnCloseView});
    brask::uikit::Emvc::Inst()->ModelMgr()->RegistAndInit(EnumGameModel::CommodityShowcaseDataModel,
                                                          "CommodityShowcaseDataModel");
    Watcher::On(MessageTypes::GeneralBuyEvent, {this, &C::InitCommodityShowcase});
    Watcher::On(MessageTypes::TQvTriggerEvent, {this, &C::InitTQvTriggerEvent});
    Watcher::On(MessageTypes::ShowCommodityShowcaseUpdate, {this, &C::ShowCommodityShowcaseUpdate});
    Watcher::On(MessageTypes::ShowCommodityShowcase, {this, &C::ShopGoodsListByGoodsids});
    Watcher::On(MessageTypes::SceneQuit, {this, &C::OnSceneQuit});
}

// -- The newbie guide ------------------------------------------------------------------------------------------------

// "GuideBuygift;501" is a step that gives those goods away.
void CommodityShowcaseController::InitCommodityShowcase(const Ref<GeneralBuyComponent>& thing) {
    auto guides = NewbieGuideController::GetInstance();
    // With no guide running, empty ids tell EnterCommodityShowcase to take the thing's own goods.
    if (!guides || !guides->NewGuideIsUse(GuideType::NewbieGuide))
        return EnterCommodityShowcase(thing, "");
    auto guide = guides->mDataModel->GetGuideData(GuideType::NewbieGuide);
    if (!guide || !guide->mCFGGuide)
        return EnterCommodityShowcase(thing, "");
    auto step = guide->mCFGGuide;
    if (step->guide_jump == "GuideBuygiftEnterEnd") // this step is done, and is being sent
        step = CfgManager::Instance().GetGuide(step->guide_id_next);
    const std::string jump = step ? std::string(step->guide_jump) : "";
    // While the guide is at any other step, or has no next one, the shop stays shut and the user
    // is told to finish the step.
    if (!jump.starts_with("GuideBuygift;"))
        return CustomUtils::BobAlter("请完成当前引导");
    // Takes what follows the last semicolon, here "501". It is kept until TakeGuideGoodIds fetches
    // and empties it.
    mGuideGoodIds = jump.substr(jump.rfind(';') + 1);
    EnterCommodityShowcase(thing, mGuideGoodIds);
}

void CommodityShowcaseController::ShowCommodityShowcaseUpdate() {
    // Set by InitTQvTriggerEvent; before any icon was reported there is nothing to point at.
    if (!muIIconSet2)
        return;
    // The icon is shown and centred before the guide opens on its node.
    muIIconSet2->Group_Show();
    muIIconSet2->SetSceneCenter();
    auto config = Create<NewbieGuideConfig>();
    config->mguide_trigge_pos = "interactui"; // the icons' template
    config->mView = &muIIconSet2->ThisNode();
    SendMessage(GameCustomEvent::OPEN_NewbieGuide_VIEW, config);
    PointAtIt();
}

void CommodityShowcaseController::InitTQvTriggerEvent(const Ref<ScreenUIIconSet2>& icon) {
    muIIconSet2 = icon;
    PointAtIt();
}

void CommodityShowcaseController::PointAtIt() {
    auto guides = NewbieGuideController::GetInstance();
    // The hand comes only while the guide is at this very step, so both callers may call this
    // freely.
    if (muIIconSet2 && guides && guides->mDataModel->IsAt("UICommodityShowcase"))
        SendMessage(GameCustomEvent::OPEN_GuideHand_VIEW, Ref<Node>(&muIIconSet2->ThisNode()));
}

// -- Opening ---------------------------------------------------------------------------------------------------------

// The last of them comes first.
void CommodityShowcaseController::EnterCommodityShowcase(const Ref<GeneralBuyComponent>& thing,
                                                         std::string ids) {
    // The same thing may report again while its goods show or are on their way. LeaveThing clears
    // mbuyComp, so after closing or a refusal it can be entered anew.
    if (thing == mbuyComp)
        return;
    // Must be fixed before the loop, which fills ids itself: tested there, ids would stop being
    // empty after the first item.
    const bool isGiven = !ids.empty();
    // Each id is put in front: items 501, 502 and 503 give "503,502,501". Empty items and ids are
    // skipped, and ids from the guide stay as they are.
    for (const auto& item : thing->data->shopItems)
        if (item && !item->id.empty() && !isGiven)
            ids = std::string(item->id) + (ids.empty() ? "" : ",") + ids;
    if (ids.empty())
        return Log::Warning("商品不包含数据");
    // Must come before mbuyComp is set, or it would reset the new thing instead of the one before.
    LeaveThing(); // a neighbour's goods may still show
    mbuyComp = thing;
    ShopGoodsListByGoodsids(ids);
}

void CommodityShowcaseController::ShopGoodsListByGoodsids(const std::string& ids) {
    // From here on, answers to earlier questions are dropped, so goods of a thing already left
    // can't open the view.
    asked_.Next();
    auto refused = [this](const Json& refusal) {
        SharedCall::SayRefused(refusal);
        // Without this the thing would still count as entered, and coming to it again would do
        // nothing.
        LeaveThing();
    };
    GetProxy(EnumgGameProxy::CommodityShowcaseProxy)
        .As<CommodityShowcaseProxy>()
        ->ShopGoodsListByGoodsids(ids,
                                  asked_.IfWanted(this, &CommodityShowcaseController::OnOpenView),
                                  asked_.IfWanted(refused));
}
void CommodityShowcaseController::OnSceneQuit() {
    // Comes first, so that an answer still on its way can't open the view after the scene was
    // left.
    asked_.Next();
    OnCloseView(false);
}

void CommodityShowcaseController::OnOpenView(const Any& reply) {
    brask::uikit::UIManager::Open(mView, EnumUIView::CommodityShowcaseView);
    if (mView)
        mView->ShowAllData(reply.As<Json>());
}

void CommodityShowcaseController::OnCloseView(const Any& isBought) {
    if (mView)
        std::exchange(mView, nullptr)->Close();
    LeaveThing();
    // Taken out before it is called, so it runs once, and an action that it sets for the next time
    // isn't wiped. It comes last, when view and thing are already released.
    std::exchange(mBuyCall, {})(isBought.As<bool>());
}

void CommodityShowcaseController::LeaveThing() {
    // mbuyComp is emptied before ResetUI runs, so a call that leads back here finds nothing left
    // to reset.
    if (auto thing = std::exchange(mbuyComp, nullptr))
        thing->ResetUI();
}
