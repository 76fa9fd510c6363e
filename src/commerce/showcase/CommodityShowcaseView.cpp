/*
 * Shows the goods that a scene offers, with one of them chosen, and buys them. A reply enters
 * through OnShowData, which marks the guide's gifts, puts owned goods last and chooses the first.
 * From then on SelectNewItem is the way to the screen: it stores the choice, fills the large cell
 * and refreshes the rows. Rows and large cell are the same class and call back into the panel with
 * their goods. Purchases, new prices and the end of the guide arrive as messages and redraw the
 * current choice.
 */
#include "commerce/showcase/CommodityShowcaseView.h"

#include "commerce/dialog/GoodsCell.h"
#include "commerce/payment/PayMoneyController.h"
#include "commerce/shop/GoodsOrder.h"
#include "commerce/shop/ShopModel.h"
#include "commerce/shop/ShopProxy.h"
#include "commerce/showcase/CommodityShowcaseController.h"
#include "commerce/showcase/CommodityShowcaseProxy.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/ListView.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "net/http/SharedCall.h"
#include "proto/records/RewardData.h"
#include "tasks/NewbieGuideController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumgGameProxy.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

DESCRIBE(CommodityShowcaseView, brask::uikit::BaseView)
DESCRIBE(UICommodityShowcase, Behaviour, FIELDS(Chosen, mListLoopCompent, Nothing),
         METHODS(Btn_CloseBtn))
DESCRIBE(UICommodityShowcase_ListItem, Behaviour,
         FIELDS(Cell, mIcon, mTitle, mDes, mType1Text, Amount, Mark, mweiYongYou, myiYongYou, Coin,
                Diamond),
         METHODS(Btn_CloseFun, Btn_BuyBtn))

void UICommodityShowcase::Created() {
    ShopModel::Instance(); // hears first of what was bought, and knows it then
    Watcher::On(GoodsOrder::Bought, {this, &UICommodityShowcase::OnGoodsBought});
    Watcher::On(ShopModel::OwnsMore, {this, &UICommodityShowcase::OnOwnsMore});
    Watcher::On(ShopModel::PricesChanged, {this, &UICommodityShowcase::OnPrices});
    Watcher::On(MessageTypes::InitNewbieGuideConfig,
                {this, &UICommodityShowcase::InitUserGuideConfig});
    Watcher::On(MessageTypes::NewbieGuide_GuideEnd, {this, &UICommodityShowcase::OnGuideEnd});
}
// The ids aren't needed, since each cell asks IsOwned again when it is redrawn.
void UICommodityShowcase::OnGoodsBought(const std::vector<std::string>&) { OnOwnsMore(); }
// Redraws without sorting again: goods that were just bought keep their place until the next
// OnShowData.
void UICommodityShowcase::OnOwnsMore() {
    if (mSelectGoodsDataList)
        SelectNewItem(mSelectGoodsDataList);
}

// Takes the new prices, in the same order and with the same choice.
void UICommodityShowcase::OnPrices() {
    std::vector<std::string> ids;
    for (const auto& goods : mJsonDataList)
        ids.push_back(goods->goods_id);
    // The redraw has to follow RenewOffers, because cells read the prices only in their OnShow.
    auto came = [this](const List<Shared<GoodBase>>& told) {
        ShopProxy::RenewOffers(mJsonDataList, told);
        OnOwnsMore();
    };
    ShopProxy::AskAgain(prices_, ids, {this, came});
}

// When the guide ends or is skipped, the goods have their prices.
void UICommodityShowcase::OnGuideEnd() {
    // This also lets IsOwned be true again, since a gift of the guide never counts as owned.
    for (const auto& goods : mJsonDataList)
        goods->isGuideGift = false;
    if (mSelectGoodsDataList)
        SelectNewItem(mSelectGoodsDataList);
}

// -- The goods -------------------------------------------------------------------------------------------------------

void UICommodityShowcase::OnShowData(const Json& reply) {
    auto goods = engine::FromJson<GoodsData>(reply);
    // Has to come before the goods are parted below: IsOwned is false for a gift, which keeps it
    // among those in front even if the user has it.
    if (auto showcase = CommodityShowcaseController::GetInstance(); showcase && goods)
        for (const std::string& id : engine::Split(showcase->TakeGuideGoodIds(), ","))
            for (const auto& one : goods->goods_list)
                if (one && one->goods_id == id)
                    one->isGuideGift = true;
    mJsonDataList.clear();
    List<Shared<GoodsDataList>> owned;
    // Without a reply that can be read the list is empty. Null records are dropped here, so the
    // code after this can use each entry without a check.
    for (const auto& one : goods ? goods->goods_list : List<Shared<GoodsDataList>>())
        if (one)
            (one->IsOwned() ? owned : mJsonDataList).push_back(one);
    // Owned goods are added in reverse. Of 1, 2, 3, 4 with 1 and 3 owned, the order becomes 2, 4,
    // 3, 1.
    mJsonDataList.insert(mJsonDataList.end(), owned.rbegin(), owned.rend());
    Nothing->SetActive(mJsonDataList.empty());
    Chosen->ThisNode().SetActive(!mJsonDataList.empty());
    // A single offer needs no list, as the large cell shows it already.
    mListLoopCompent->ThisNode().SetActive(mJsonDataList.size() > 1);
    mListLoopCompent->Start(int(mJsonDataList.size()), this, &UICommodityShowcase::GetItemPrefabs);
    // Lets go of the record from the former reply. If the new list is empty, the message handlers
    // then find nothing to redraw.
    mSelectGoodsDataList = nullptr;
    if (!mJsonDataList.empty())
        SelectNewItem(mJsonDataList[0]);
    ShopProxy::TakeListed(SharedCall::Rows<GoodBase>(reply["goods_list"]));
    InitUserGuideConfig();
}

// The choice is stored before anything is drawn, because OnShow reads it back through Selected()
// to set the mark. Calling this with the goods that are chosen already is the way to redraw them.
void UICommodityShowcase::SelectNewItem(const Shared<GoodsDataList>& goods) {
    mSelectGoodsDataList = goods;
    Chosen->OnShow(this, goods);
    mListLoopCompent->Refresh();
}

Ref<engine::ListRow> UICommodityShowcase::GetItemPrefabs(const Ref<engine::ListView>& list,
                                                         int index) {
    if (index < 0 || index >= int(mJsonDataList.size()))
        return {};
    auto row = list->NewRow("item");
    row->Get<UICommodityShowcase_ListItem>()->OnShow(this, mJsonDataList[std::size_t(index)]);
    return row;
}

void UICommodityShowcase_ListItem::OnShow(const Ref<UICommodityShowcase>& panel,
                                          const Shared<GoodsDataList>& goods) {
    mUICommodity = panel;
    mData = goods;
    Cell->SetFill(GoodsCell::MoodOf(goods->goods_id, goods->goods_level));
    PictureLoader::Show(mIcon, goods->goods_icon, DownType::Texture);
    ConstantUtils::SetMultipleLanguageText(mTitle, engine::PeersText(goods->goods_name));
    ConstantUtils::SetMultipleLanguageText(mDes, engine::PeersText(goods->goods_desc));
    if (mType1Text)
        ConstantUtils::SetMultipleLanguageText(mType1Text, engine::PeersText(goods->goods_source));
    // Compares the records themselves, not their ids, so `goods` must be the very object from the
    // panel's list.
    if (Mark)
        Mark->SetActive(goods == panel->Selected());
    // Diamonds are shown only if there is no price in coins: coins "0" and diamonds "5" show 5
    // diamonds, "100" and "5" show 100 coins, and "0" with "0" shows 0 coins.
    bool isForDiamonds = goods->goods_jb == "0" && goods->goods_zs != "0";
    // The flag frees this one item, while IsFree() frees all goods as long as the guide is at this
    // page.
    const bool isFree = goods->isGuideGift || UICommodityShowcase::IsFree();
    Coin->SetActive(!isForDiamonds && !isFree);
    Diamond->SetActive(isForDiamonds && !isFree);
    Amount->SetText(isFree ? Translated("免费")
                           : MainAccountData::MoneyNumShow(
                                 engine::ToInt(isForDiamonds ? goods->goods_zs : goods->goods_jb)));
    mweiYongYou->SetActive(!goods->IsOwned());
    myiYongYou->SetActive(goods->IsOwned());
}

void UICommodityShowcase::InitUserGuideConfig() { NewbieGuideConfig::Offer(&ThisNode()); }
// Without a guide controller or its data model nothing is free.
bool UICommodityShowcase::IsFree() {
    auto guides = NewbieGuideController::GetInstance();
    return guides && guides->mDataModel && guides->mDataModel->IsAt("UICommodityShowcase");
}

// -- Buying ----------------------------------------------------------------------------------------------------------

// Nobody's callbacks: what was paid for is told also when the page is gone.
void UICommodityShowcase::Buy(const Shared<GoodsDataList>& goods) {
    // A gift of the guide gets past this even if the user has it, as IsOwned is false for it.
    if (goods->IsOwned())
        return;
    const auto& purse = MainAccountData::Instance()->userBase;
    // Both prices have to be covered, though a cell shows just one: "100" coins and "5" diamonds
    // need 100 coins and 5 diamonds in the purse. If either is short, the payment page opens and
    // no order is sent.
    if (!IsFree() && !goods->isGuideGift &&
        (purse->jb < engine::ToInt(goods->goods_jb) || purse->zs < engine::ToInt(goods->goods_zs)))
        return PayMoneyController::OpenPayDialog();
    // Closing depends on the page, so it is sent only while that exists; the reward or the toast
    // follows in either case. The message carries true after a purchase and false from
    // Btn_CloseBtn.
    auto bought = [self = Ref(this)](const Shared<GoodsBuy>& what) {
        if (self)
            SendMessage(GameCustomEvent::CLOSE_CommodityShowcase_VIEW, true);
        if (what->reward && what->reward->IsNotEmpty())
            Watcher::Dispatch(MessageTypes::Open_CommonGet_Reward, what->reward, Callback<>());
        else
            Toast("恭喜获得");
    };
    // One piece at a time: goods 501 are ordered as "501:1".
    brask::uikit::Emvc::Inst()
        ->ProxyMgr()
        ->GetProxy(EnumgGameProxy::CommodityShowcaseProxy)
        .As<CommodityShowcaseProxy>()
        ->ShopGoodsBuy(goods->goods_id + ":1", Callback<Shared<GoodsBuy>>(bought),
                       &GoodsOrder::SayRefused);
}

void UICommodityShowcase::Btn_CloseBtn() {
    SendMessage(GameCustomEvent::CLOSE_CommodityShowcase_VIEW, false);
}
