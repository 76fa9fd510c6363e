/*
 * Builds the bag page: it asks the server for the tabs, copies the template tab for each kind of
 * things and shows the list of the chosen kind. Open stores the wanted kind before asking, OnTabs
 * settles on a tab that exists, and SwitchTab makes the list for it. A tab that is tapped comes to
 * SwitchTab through BagTopic::Choose. bagType_, ordertype and shown_ carry the state between these
 * steps, so a new order or a refresh keeps the tab.
 */
#include "inventory/bag/BagView.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/DropDown.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "engine/scene/Tween.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "inventory/bag/BagViewUICenter.h"
#include "inventory/bag/BagXiangQing.h"
#include "inventory/bag/UIBagCtr.h"
#include "net/http/SharedCall.h"
#include "tasks/NewbieGuideController.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(BagView, Behaviour, FIELDS(tab, grid, activities, bagXiangQing, Failed),
         METHODS(GetBagTabList, SwitchOrderType, CloseView))
DESCRIBE(BagTopic, Behaviour, FIELDS(txt_name, SelectIcon, NoSelectIcon), METHODS(Choose))

// The tab of what goes on in the app, whatever the server calls it.
static constexpr const char* Activities = "-999";
static bool IsOfActivities(const BagTab& tab) {
    return tab.bag_tab_name == "活动" || engine::Trim(tab.bag_type).empty();
}

// New users are led to their pet there.
void BagView::Open(const std::string& bagType) {
    auto guides = NewbieGuideController::GetInstance();
    const bool isGuided = guides && guides->mDataModel && guides->mDataModel->IsAt("UIBag3");
    bagType_ = isGuided ? ToText(BagKind::Pet) : bagType;
    GetBagTabList();
}

// bagType_ stays as Open left it, so asking again after a refusal still leads to the wanted tab.
void BagView::GetBagTabList() {
    Failed->SetActive(false);
    SharedCall::Ask(
        PROTOCOLS::bagTab, {},
        SharedCall::Read("tab_list", Callback<List<Shared<BagTab>>>(this, &BagView::OnTabs)),
        {this, &BagView::OnRefused});
}
void BagView::OnRefused(const Json&) { Failed->SetActive(true); }

void BagView::OnTabs(const List<Shared<BagTab>>& tabs) {
    for (const auto& data : tabs) {
        // Written into the data itself and before the check for duplicates: two such tabs become
        // one, and Choose later hands the same key to SwitchTab.
        if (data && IsOfActivities(*data))
            data->bag_type = Activities;
        // Kinds that have a tab already are skipped, so a further answer adds only what is new.
        if (!data || mItemShowDic.contains(data->bag_type))
            continue;
        auto copy = tab->CopyAs(data->bag_type, tab->Parent());
        mItemShowDic[data->bag_type] = copy;
        copy->SetActive(true);
        copy->Get<BagTopic>()->SetData(data);
    }
    if (mItemShowDic.empty())
        return OnRefused({});
    // "" is never a key, since OnTabs has turned empty types into Activities; it ends here like a
    // kind that the user has no tab for.
    if (!mItemShowDic.contains(bagType_))
        bagType_ = mItemShowDic.begin()->first;
    auto chosen = mItemShowDic[bagType_];
    // Set silently, so the pictures and the list are switched by hand below.
    chosen->Get<engine::Toggle>()->SetOnSilently(true);
    chosen->Get<BagTopic>()->ShowChosen(true);
    SwitchTab(bagType_);
}

// Makes a new list each time, so that answers for the last one are dropped.
void BagView::SwitchTab(const std::string& bagType) {
    bagType_ = bagType;
    engine::CallLater(this, 0, {this, [tab = mItemShowDic[bagType]] { // once they have their places
                                    if (tab)
                                        engine::ScrollView::BringToCentre(*tab);
                                }});
    const bool isOfActivities = bagType == Activities;
    auto list = (isOfActivities ? activities : grid)->CopyAs("Things", grid->Parent());
    // The list needs its kind and order before it is switched on, because it sends both with each
    // page it asks for.
    if (!isOfActivities)
        list->Get<BagViewUICenter>()->OnShow(bagType, ordertype);
    list->SetActive(true);
    // The new list is in place before the old one goes; shown_ then holds the new one.
    Destroy(std::exchange(shown_, list));
}

// Before the tabs have come the order is only remembered, and the first SwitchTab uses it.
void BagView::SwitchOrderType(int order) {
    ordertype = order;
    if (!mItemShowDic.empty())
        SwitchTab(bagType_);
}

// Something was used. What goes on in the app doesn't change by that.
void BagView::Refresh() {
    if (auto things = shown_ ? shown_->Get<BagViewUICenter>() : nullptr)
        things->Renew();
}

void BagView::AboutFun(const Shared<BagList>& thing) { bagXiangQing->SetData(thing); }

void BagView::CloseView() { UIBagCtr::GetInstance()->Close(); }

// -- A tab -----------------------------------------------------------------------------------------------------------

void BagTopic::SetData(const Shared<BagTab>& data) {
    mBagTab = data;
    txt_name->SetText(engine::PeersText(Translated(data->bag_tab_name)));
    const Text& chosen = data->bag_tab_icon_select;
    PictureLoader::Show(NoSelectIcon, data->bag_tab_icon, DownType::Texture);
    PictureLoader::Show(SelectIcon, chosen.empty() ? data->bag_tab_icon : chosen,
                        DownType::Texture);
}
void BagTopic::ShowChosen(bool isChosen) {
    SelectIcon->ThisNode().SetActive(isChosen);
    NoSelectIcon->ThisNode().SetActive(!isChosen);
}
// The tab that is switched off comes here too and changes only its pictures; the one switched on
// also changes the list.
void BagTopic::Choose(bool on) {
    ShowChosen(on);
    if (on)
        ThisNode().GetAbove<BagView>()->SwitchTab(mBagTab->bag_type);
}
