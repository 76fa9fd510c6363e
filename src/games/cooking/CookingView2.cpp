/*
 * Lists the recipes in the user's bag with their prices, and orders the chosen meal. Created reads
 * the bag, CreateItem makes a cell for each recipe, and the cell asks for its price and shows its
 * button once that has come. A tap buys the meal and closes the page; Sure is the other way,
 * making the food from nowChooseData. The cells report missing prices to the page, which closes
 * when no recipe is left to buy.
 */
#include "games/cooking/CookingView2.h"

#include "commerce/payment/PayMoneyController.h"
#include "commerce/payment/Purse.h"
#include "commerce/shop/GoodsOrder.h"
#include "commerce/showcase/CommodityShowcaseProxy.h"
#include "commerce/showcase/GoodsData.h"
#include "components/CLoadComponent.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "config/tables/CfgManager.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "games/cooking/CookingAniView.h"
#include "games/cooking/Recipe.h"
#include "inventory/BagList.h"
#include "inventory/UIBagProxy.h"
#include "net/http/SharedCall.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumgGameProxy.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

namespace Cooking {

DESCRIBE(CookingView2, Behaviour, FIELDS(tran_par, obj_item, Recipes, Nothing), METHODS(CloseView))
DESCRIBE(CookingItem2, Behaviour,
         FIELDS(rawImage_icon, txt_name, txt_desc, txt_cost, tran_jb, tran_zs, Buy),
         METHODS(PickOn))

// -- The list --------------------------------------------------------------------------------------------------------

void CookingView2::Created() {
    Pages::ReadAll(UIBagProxy::ThingsOf(BagKind::Cooking), {this, &CookingView2::CreateItem},
                   Asking::Busy, {this, &CookingView2::OnRefused});
}

void CookingView2::OnRefused() {
    Toast("食谱加载失败");
    CloseView();
}

void CookingView2::OnNoPrice() {
    // With three recipes and no prices, the count goes 2, 1, 0 and the third call closes the page.
    // One price found keeps it at 1 or more. Once the page is closed, late answers still count but
    // no longer show the message.
    if (--cookable_ == 0 && isOpen_)
        OnRefused();
}

void CookingView2::CreateItem(const Json& things) {
    bagData = SharedCall::Rows<BagList>(things);
    std::vector<Shared<CFG_Vantor_cookbook>> recipes;
    for (const auto& thing : bagData) {
        // The bag's things of this kind include ingredients, which are passed over silently. Only
        // an id that is in neither table is logged.
        if (auto row = Recipe::Find(thing->item_id))
            recipes.push_back(row);
        else if (!CfgManager::Instance().dic_vantor_food_ingredients.Get(thing->item_id))
            Log::Error("错误id：" + thing->item_id);
    }
    cookable_ = int(recipes.size()); // set first: a recipe without a price may say so at once
    Recipes->SetActive(cookable_ > 0);
    Nothing->SetActive(cookable_ == 0);
    for (const auto& row : recipes) {
        auto cell = obj_item->Copy(tran_par);
        cell->SetActive(true);
        Show(cell, row);
    }
}

void CookingView2::Show(const Ref<Node>& cell, const Shared<CFG_Vantor_cookbook>& row) {
    cell->Get<CookingItem2>()->SetData(row, this);
}

// Tells the last cooker that it is free again, and remembers whom to tell about this one.
void CookingView2::EndAct(const Callback<>& act) { std::exchange(endAct, act)(); }

void CookingView2::Sure(const Callback<std::string, std::string>& act) {
    // It holds the callback and not the page, because the page is closed below and the answer may
    // come later. If the food was not made, nobody is called.
    auto made = [act](bool isMade, const std::string& bagid, const std::string& itemid) {
        if (isMade)
            act(bagid, itemid);
    };
    if (nowChooseData)
        UIBagProxy::MakingFood(nowChooseData->cookbook_id, made);
    CloseView();
}

void CookingView2::CloseView() {
    // Cleared first, so that a tap or a late price from here on finds the page closed.
    isOpen_ = false;
    // EndAct leaves an empty callback behind, so when Destroyed calls it again the cooker is not
    // told twice.
    EndAct({});
    SendMessage(GameCustomEvent::CLOSE_COOKING_VIEW);
    Destroy(&ThisNode()); // no controller closes a page that stands in a template
}
void CookingView2::Destroyed() { EndAct({}); }

// -- A recipe --------------------------------------------------------------------------------------------------------

void CookingItem2::SetData(const Shared<CFG_Vantor_cookbook>& row, const Ref<CookingView2>& view) {
    data = row;
    view_ = view;
    ConstantUtils::SetMultipleLanguageText(txt_name, row->cookbook_name);
    ConstantUtils::SetMultipleLanguageText(txt_desc, row->cookbook_desc);
    PictureLoader::Show(rawImage_icon, row->cookbook_icon, DownType::Texture);
    // The button stays hidden until OnGoods has a price to put on it.
    Buy->ThisNode().SetActive(false);
    // Without a goods id there is nothing to ask the shop for: the cell goes, and the page counts
    // one recipe fewer.
    if (row->cookbook_item_goods_id.empty()) {
        Log::Error("策划没配商品id");
        Destroy(&ThisNode());
        return view->OnNoPrice();
    }
    // The reply goes to this cell, but a refusal goes to the page, which keeps the count.
    brask::uikit::Emvc::Inst()
        ->ProxyMgr()
        ->GetProxy(EnumgGameProxy::CommodityShowcaseProxy)
        .As<CommodityShowcaseProxy>()
        ->ShopGoodsListByGoodsids(row->cookbook_item_goods_id, {this, &CookingItem2::OnGoods},
                                  {view, [view](const Json&) { view->OnNoPrice(); }});
}

void CookingItem2::OnGoods(const Json& reply) {
    auto goods = engine::FromJson<GoodsData>(reply);
    // An empty list, or an empty first entry, counts as no price. goodsDataList stays unset, and
    // PickOn does nothing without it.
    if (!goods || goods->goods_list.empty() || !goods->goods_list.front())
        return view_->OnNoPrice();
    goodsDataList = goods->goods_list.front();
    const int coins = engine::ToInt(goodsDataList->goods_jb),
              diamonds = engine::ToInt(goodsDataList->goods_zs);
    // Diamonds come before coins: goods at 5 diamonds and 100 coins show 5 with tran_zs, goods at
    // 0 diamonds and 100 coins show 100 with tran_jb.
    tran_zs->SetActive(diamonds >= 1);
    tran_jb->SetActive(diamonds < 1);
    txt_cost->SetText(MainAccountData::MoneyNumShow(diamonds >= 1 ? diamonds : coins));
    Buy->ThisNode().SetActive(true);
}

// The page closes with the order, so the answer goes to the cooker.
void CookingItem2::PickOn() {
    if (!goodsDataList || !view_->IsOpen())
        return;
    if (CLoadComponent::GetInstance()->IsInteraction_ing()) // they have sat down meanwhile
        return Toast("当前状态无法进行交互");
    const int coins = engine::ToInt(goodsDataList->goods_jb),
              diamonds = engine::ToInt(goodsDataList->goods_zs);
    // Asked before ordering, so that a user who has too little gets the pay dialog and the page
    // stays open behind it.
    if (!Purse::Has(coins, diamonds))
        return PayMoneyController::OpenPayDialog();
    // OnceMade is called now, while the page can still tell where the steam rises, and it begins
    // watching whether the user stays free. The reply adds only the ids of what was bought.
    auto bought = [made = CookingAniView::OnceMade(data, view_->EffectPos())](const Json& reply) {
        made(reply["bag_id"].AsText(), reply["item_id"].AsText());
    };
    Json order = Json::Array();
    order.Append(engine::ToJson(GoodsOrder::Of(goodsDataList->goods_id).front()));
    SharedCall::Ask(PROTOCOLS::shopGoodsBuySpecial, {{"goods_list", order.Write()}},
                    Callback<Json>(bought), &GoodsOrder::SayRefused);
    // Comes last, since it destroys the page whose data the order is made from. It does not wait
    // for the reply.
    view_->CloseView();
}

} // namespace Cooking
