#include "commerce/showcase/CommodityShowcaseView.h"

#include "commerce/payment/PayMoneyController.h"
#include "commerce/shop/GoodsOrder.h"
#include "commerce/shop/ShopModel.h"
#include "commerce/showcase/CommodityShowcaseController.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/ListView.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "proto/records/RewardData.h"
#include "tasks/NewbieGuideController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

DESCRIBE(CommodityShowcaseView, brask::uikit::BaseView)
DESCRIBE(UICommodityShowcase, Behaviour, FIELDS(mListLoopCompent, Nothing), METHODS(Btn_CloseBtn))
DESCRIBE(UICommodityShowcase_ListItem, Behaviour,
         FIELDS(Cell, mIcon, mTitle, mDes, Amount, mweiYongYou, myiYongYou, Coin, Diamond),
         METHODS(Btn_BuyBtn))

void CommodityShowcaseView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    ViewCfgData().mPrefabPath = "CommodityShowcase/UICommodityShowcase";
    ViewCfgData().mRootNodeLayer = UILayer::Popup;
}

void UICommodityShowcase::Created() {
    ShopModel::Instance(); // hears first of what was bought, and knows it then
    Watcher::On(GoodsOrder::Bought, {this, &UICommodityShowcase::OnGoodsBought});
    Watcher::On(MessageTypes::InitNewbieGuideConfig,
                {this, &UICommodityShowcase::InitUserGuideConfig});
}
void UICommodityShowcase::Destroyed() {
    Watcher::Off(GoodsOrder::Bought, {this, &UICommodityShowcase::OnGoodsBought});
    Watcher::Off(MessageTypes::InitNewbieGuideConfig,
                 {this, &UICommodityShowcase::InitUserGuideConfig});
}
void UICommodityShowcase::OnGoodsBought(const std::vector<std::string>&) {
    if (mListLoopCompent->IsStarted())
        mListLoopCompent->Refresh();
}

// -- The goods -------------------------------------------------------------------------------------------------------

void UICommodityShowcase::OnShowData(const Json& reply) {
    auto goods = engine::FromJson<GoodsData>(reply);
    if (auto showcase = CommodityShowcaseController::GetInstance(); showcase && goods)
        for (const std::string& id : engine::Split(showcase->TakeGuideGoodIds(), ","))
            for (const auto& one : goods->goods_list)
                if (one && one->goods_id == id)
                    one->isGuideGift = true;
    mJsonDataList.clear();
    for (bool isOwned : {false, true})
        for (const auto& one : goods ? goods->goods_list : List<Shared<GoodsDataList>>())
            if (one && one->IsOwned() == isOwned)
                mJsonDataList.push_back(one);
    Nothing->SetActive(mJsonDataList.empty());
    mListLoopCompent->Start(int(mJsonDataList.size()), this, &UICommodityShowcase::GetItemPrefabs);
    InitUserGuideConfig();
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
    Cell->SetFill(engine::Theme::Current().MoodOf(engine::ToLong(goods->goods_id)));
    PictureLoader::Show(mIcon, goods->goods_icon, DownType::Texture);
    ConstantUtils::SetMultipleLanguageText(mTitle, engine::PeersText(goods->goods_name));
    ConstantUtils::SetMultipleLanguageText(mDes, engine::PeersText(goods->goods_desc));
    bool isForDiamonds = goods->goods_jb == "0" && goods->goods_zs != "0";
    const bool isFree = UICommodityShowcase::IsFree();
    Coin->SetActive(!isForDiamonds && !isFree);
    Diamond->SetActive(isForDiamonds && !isFree);
    Amount->SetText(isFree ? Translated("免费")
                           : MainAccountData::MoneyNumShow(
                                 engine::ToInt(isForDiamonds ? goods->goods_zs : goods->goods_jb)));
    mweiYongYou->SetActive(!goods->IsOwned());
    myiYongYou->SetActive(goods->IsOwned());
}

void UICommodityShowcase::InitUserGuideConfig() { NewbieGuideConfig::Offer(&ThisNode()); }
bool UICommodityShowcase::IsFree() {
    auto guides = NewbieGuideController::GetInstance();
    return guides && guides->mDataModel && guides->mDataModel->IsAt("UICommodityShowcase");
}

// -- Buying ----------------------------------------------------------------------------------------------------------

// Nobody's callbacks: what was paid for is told also when the page is gone.
void UICommodityShowcase::Buy(const Shared<GoodsDataList>& goods) {
    if (GoodsOrder::IsUnderWay(goods->goods_id) || goods->IsOwned())
        return;
    const auto& purse = MainAccountData::Instance()->userBase;
    if (!IsFree() && !goods->isGuideGift &&
        (purse->jb < engine::ToInt(goods->goods_jb) || purse->zs < engine::ToInt(goods->goods_zs)))
        return PayMoneyController::OpenPayDialog();
    auto bought = [self = Ref(this)](const Shared<GoodsBuy>& what) {
        if (self)
            SendMessage(GameCustomEvent::CLOSE_CommodityShowcase_VIEW, true);
        Toast("恭喜获得");
        if (what->reward && what->reward->IsNotEmpty())
            Watcher::Dispatch(MessageTypes::Open_CommonGet_Reward, what->reward, Callback<>());
    };
    GoodsOrder::Send(GoodsOrder::Of(goods->goods_id), Callback<Shared<GoodsBuy>>(bought),
                     &GoodsOrder::SayRefused);
}

void UICommodityShowcase::Btn_CloseBtn() {
    SendMessage(GameCustomEvent::CLOSE_CommodityShowcase_VIEW, false);
}
