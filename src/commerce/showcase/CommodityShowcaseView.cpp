#include "commerce/showcase/CommodityShowcaseView.h"

#include "commerce/payment/PayMoneyController.h"
#include "commerce/showcase/CommodityShowcaseProxy.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/ListView.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "net/http/SharedCall.h"
#include "proto/records/RewardData.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumgGameProxy.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

DESCRIBE(CommodityShowcaseView, brask::uikit::BaseView)
DESCRIBE(UICommodityShowcase, Behaviour, FIELDS(mListLoopCompent, Nothing), METHODS(Btn_CloseBtn))
DESCRIBE(UICommodityShowcase_ListItem, Behaviour,
         FIELDS(Cell, mIcon, mTitle, mDes, Amount, mweiYongYou, myiYongYou, Coin, Diamond),
         METHODS(Btn_BuyBtn))

using brask::uikit::Emvc;

void CommodityShowcaseView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    ViewCfgData().mPrefabPath = "CommodityShowcase/UICommodityShowcase";
    ViewCfgData().mRootNodeLayer = UILayer::Popup;
}

// -- The goods -------------------------------------------------------------------------------------------------------

void UICommodityShowcase::OnShowData(const Json& reply) {
    auto goods = engine::FromJson<GoodsData>(reply);
    mJsonDataList.clear();
    for (bool isOwned : {false, true})
        for (const auto& one : goods ? goods->goods_list : List<Shared<GoodsDataList>>())
            if (one && (one->haved == 1) == isOwned)
                mJsonDataList.push_back(one);
    Nothing->SetActive(mJsonDataList.empty());
    mListLoopCompent->Start(int(mJsonDataList.size()), this, &UICommodityShowcase::GetItemPrefabs);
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
    Coin->SetActive(!isForDiamonds);
    Diamond->SetActive(isForDiamonds);
    Amount->SetText(MainAccountData::MoneyNumShow(
        engine::ToInt(isForDiamonds ? goods->goods_zs : goods->goods_jb)));
    mweiYongYou->SetActive(goods->haved != 1);
    myiYongYou->SetActive(goods->haved == 1);
}

// -- Buying ----------------------------------------------------------------------------------------------------------

static Ref<CommodityShowcaseProxy> Proxy() {
    return Emvc::Inst()
        ->ProxyMgr()
        ->GetProxy(EnumgGameProxy::CommodityShowcaseProxy)
        .As<CommodityShowcaseProxy>();
}

void UICommodityShowcase::Buy(const Shared<GoodsDataList>& goods) {
    if (isBuying_ || goods->haved == 1)
        return;
    const auto& purse = MainAccountData::Instance()->userBase;
    if (purse->jb < engine::ToInt(goods->goods_jb) || purse->zs < engine::ToInt(goods->goods_zs))
        return PayMoneyController::OpenPayDialog();
    isBuying_ = true;
    // Nobody's callbacks, here and below: the money goes off the account also when the page is gone.
    Ref<UICommodityShowcase> self = this;
    Proxy()->ShopGoodsBuy(std::string(goods->goods_id) + ":1",
                          Callback<Json>([=](const Json& reply) {
                              if (self)
                                  self->OnBought(goods, reply);
                          }),
                          Callback<Json>([=](const Json& reply) { Check(self, goods, reply); }));
}

// A lost answer may have been a yes, and a no mean that it is the user's already.
void UICommodityShowcase::Check(const Ref<UICommodityShowcase>& self,
                                const Shared<GoodsDataList>& goods, const Json& reply) {
    auto refuse = [=](const Json&) {
        if (self)
            self->OnRefused(reply);
    };
    auto look = [=](const Json& now) {
        auto owned = [&](const auto& one) {
            return std::string(one->goods_id) == std::string(goods->goods_id) && one->haved == 1;
        };
        if (std::ranges::none_of(SharedCall::Rows<GoodsDataList>(now["goods_list"]), owned))
            return refuse(now);
        if (reply.IsNull())
            MainAccountData::Instance()->CalculateMoney(-engine::ToInt(goods->goods_jb),
                                                        -engine::ToInt(goods->goods_zs));
        if (self)
            self->OnBought(goods, {});
    };
    Proxy()->ShopGoodsListByGoodsids(goods->goods_id, Callback<Json>(look), Callback<Json>(refuse));
}

void UICommodityShowcase::OnBought(const Shared<GoodsDataList>& goods, const Json& reply) {
    goods->haved = 1;
    Toast("恭喜获得");
    if (auto reward = engine::FromJson<RewardData>(reply["reward"]); reward && reward->IsNotEmpty())
        Watcher::Dispatch(MessageTypes::Open_CommonGet_Reward, reward, Callback<>());
    SendMessage(GameCustomEvent::CLOSE_CommodityShowcase_VIEW, true);
}
void UICommodityShowcase::OnRefused(const Json& reply) {
    isBuying_ = false;
    if (!reply.IsNull())
        Toast("购买失败");
}

void UICommodityShowcase::Btn_CloseBtn() {
    SendMessage(GameCustomEvent::CLOSE_CommodityShowcase_VIEW, false);
}
