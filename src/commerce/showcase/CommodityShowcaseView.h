// CommodityShowcaseView: the page of a small shop inside a scene. UICommodityShowcase is the behaviour on it,
// UICommodityShowcase_ListItem one of its goods.
#pragma once

#include "commerce/showcase/GoodsData.h"
#include "net/http/UntilThere.h"
#include "ui/mvc/BaseView.h"

namespace engine {
class Label;
class ListRow;
class ListView;
class Picture;
} // namespace engine

class UICommodityShowcase_ListItem;

class UICommodityShowcase final : public Behaviour {
    DESCRIBED(UICommodityShowcase)

    void OnShowData(const Json& reply);
    void SelectNewItem(const Shared<GoodsDataList>& goods);
    const Shared<GoodsDataList>& Selected() const { return mSelectGoodsDataList; }
    void Buy(const Shared<GoodsDataList>& goods);
    void Btn_CloseBtn();
    static bool IsFree(); // the newbie guide gives it away now

protected:
    void Created() override;

private:
    Ref<engine::ListRow> GetItemPrefabs(const Ref<engine::ListView>& list, int index);
    void InitUserGuideConfig(); // offers the page to the guide
    void OnOwnsMore();
    void OnGoodsBought(const std::vector<std::string>& ids); // here or in the shop
    void OnPrices();                                         // the user is VIP now, say
    void OnGuideEnd();

    List<Shared<GoodsDataList>> mJsonDataList; // what the user has comes last
    Shared<GoodsDataList> mSelectGoodsDataList;
    UntilThere prices_{this};                 // that have changed
    Ref<UICommodityShowcase_ListItem> Chosen; // shows it
    Ref<engine::ListView> mListLoopCompent;
    Ref<Node> Nothing;
};

// A row, or what is chosen.
class UICommodityShowcase_ListItem final : public Behaviour {
    DESCRIBED(UICommodityShowcase_ListItem)

    void OnShow(const Ref<UICommodityShowcase>& panel, const Shared<GoodsDataList>& goods);
    void Btn_CloseFun() { mUICommodity->SelectNewItem(mData); }
    void Btn_BuyBtn() { mUICommodity->Buy(mData); }

private:
    Ref<UICommodityShowcase> mUICommodity;
    Shared<GoodsDataList> mData;
    Ref<engine::Picture> Cell, mIcon;
    Ref<engine::Label> mTitle, mDes, Amount;
    Ref<engine::Label> mType1Text;                    // where it comes from; rows have none
    Ref<Node> Mark;                                   // of the row that is chosen
    Ref<Node> mweiYongYou, myiYongYou, Coin, Diamond; // not owned, owned; what the price is in
};

class CommodityShowcaseView final : public brask::uikit::BaseView {
    DESCRIBED(CommodityShowcaseView)
    CommodityShowcaseView()
        : BaseView({.mPrefabPath = "CommodityShowcase/UICommodityShowcase",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}

    void ShowAllData(const Json& reply) { Frame()->Get<UICommodityShowcase>()->OnShowData(reply); }
};
