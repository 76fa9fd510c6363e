/*
 * Feeds the lists of the bag: things of one kind page by page, and activities in a single answer.
 * The base list learns through the overrides how many rows there are, asks for more and has each
 * row filled. For things there are two lists: things_ gathers the pages as they arrive, while
 * shown_ is what the rows draw, so old things stay visible during a renewal. A cell sends a tap on
 * to BagUse, or to the detail page by way of BagView.
 */
#include "inventory/bag/BagViewUICenter.h"

#include "config/language/MultipleLanguageManager.h"
#include "config/tables/CfgManager.h"
#include "engine/controls/ListRow.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "hub/activities/MainHomeActivityCenterProxy.h"
#include "hub/activities/MainHomeActivityCenterView.h"
#include "hub/activities/MainHomeActivitySub.h"
#include "inventory/bag/BagUse.h"
#include "inventory/bag/BagView.h"
#include "net/http/SharedCall.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

DESCRIBE(BagViewUICenter, GrowingList)
DESCRIBE(BagActivities, GrowingList)
DESCRIBE(BagThingItem, Behaviour,
         FIELDS(txt_name, txt_num, Cell, rawImage_icon, image_new, image_hasUse, m_time_Game,
                m_time_text),
         METHODS(OnClick, About))

constexpr int InRow = 3, PageSize = 20;

void BagViewUICenter::OnShow(const std::string& bagType, int order) {
    mbag_type = bagType;
    mBag_ordertype = order;
}

// Only things_ is emptied. shown_ keeps the old things, and its size tells Ask how far the renewal
// has to go.
void BagViewUICenter::Renew() {
    things_ = {};
    AskAnew();
    Load();
}

// Rounds up, so a last row that is not full counts: 7 things give (7 + 2) / 3 = 3 rows, and none
// give 0.
int BagViewUICenter::Count() const { return (int(shown_.size()) + InRow - 1) / InRow; }

void BagViewUICenter::Ask(const Callback<bool>& done) {
    auto came = [=, this](const Shared<JsonBagListData>& page) {
        things_.Add(page->list, page->total, &BagList::bag_id);
        // During a renewal the new things overwrite the front of the old ones, and the next page
        // is asked for at once. With 45 shown and full pages of 20, this happens at 20 and at 40;
        // at 60 the old list is replaced and done is called. The size check also makes sure that
        // the copy fits into shown_.
        if (!things_.isComplete && things_.rows.size() < shown_.size()) { // they are asked for anew
            std::ranges::copy(things_.rows, shown_.begin());
            Refresh();
            return Ask(done);
        }
        // Taken whole, so if fewer things are left than before, the old ones at the end vanish. It
        // comes before done, since Count reads shown_.
        shown_ = things_.rows;
        done(true);
    };
    auto refused = [=, this](const Json&) {
        shown_ = things_.rows; // the others are out of date
        done(false);
    };
    SharedCall::Ask(PROTOCOLS::bagList,
                    {{"bag_type", mbag_type},
                     {"page", things_.page + 1},
                     {"pageSize", PageSize},
                     {"orderType", mBag_ordertype}},
                    SharedCall::Read<JsonBagListData>("bag_list", IfWanted(came)),
                    IfWanted(refused), Asking::Quiet);
}

void BagViewUICenter::ShowRow(const Ref<engine::ListRow>& row, int index) {
    for (int i = 0; i < InRow; ++i) {
        // With 7 things, row 2 has the numbers 6, 7 and 8: the first cell is filled and the other
        // two are switched off.
        std::size_t number = std::size_t(index * InRow + i);
        auto cell = row->ThisNode().Child(i);
        cell->SetActive(number < shown_.size());
        if (number < shown_.size())
            cell->Get<BagThingItem>()->SetData(shown_[number]);
    }
}

// -- What goes on ----------------------------------------------------------------------------------------------------

void BagActivities::Ask(const Callback<bool>& done) {
    auto came = [=, this](const List<Shared<MainHomeActivitySub>>& activities) {
        for (const auto& one : activities)
            if (one && one->activity_type != "2" && one->activity_type != "3" &&
                one->activity_type != "5")
                shown_.push_back(one);
        // There are no pages here, so one answer is all. After a refusal it stays false, and the
        // list is still incomplete.
        isComplete_ = true;
        done(true);
    };
    SharedCall::Ask(
        MainHomeActivityCenterProxy::activityList, {},
        SharedCall::Read("activity_list", Callback<List<Shared<MainHomeActivitySub>>>(this, came)),
        {this, [done](const Json&) { done(false); }}, Asking::Quiet);
}

void BagActivities::ShowRow(const Ref<engine::ListRow>& row, int index) {
    row->ThisNode().Get<MainHomeActivityCenterItem>()->Show(shown_[std::size_t(index)]);
}

// -- One of them -----------------------------------------------------------------------------------------------------

void BagThingItem::SetData(const Shared<BagList>& thing) {
    bagList = thing;
    txt_name->SetText(engine::PeersText(Translated(thing->item_name)));
    txt_num->SetText(ToText(thing->item_count));
    Cell->SetFill(engine::Theme::Current().MoodOf(engine::ToLong(thing->item_id)));
    PictureLoader::Show(rawImage_icon, thing->item_icon, DownType::Texture);
    image_new->SetActive(thing->is_new == 1);
    // This mark is also the record of what the user was last shown; OnClick compares it with the
    // present state.
    image_hasUse->SetActive(BagUse::IsInUse(*thing));
    ShowGrowTime();
}

// Of seeds.
void BagThingItem::ShowGrowTime() {
    // Null for what is not a seed, which also hides the time that a reused cell had from a seed
    // before.
    const auto* row = bagList->bag_type == BagKind::Seed
                          ? CfgManager::Instance().dic_CFG_Vantor_Seed.Get(bagList->item_id)
                          : nullptr;
    m_time_Game->SetActive(row);
    if (row)
        m_time_text->SetText(
            ConstantUtils::ParseTimeSeconds(engine::ToInt((*row)->seed_grow_time)));
}

void BagThingItem::About() { ThisNode().GetAbove<BagView>()->AboutFun(bagList); }

void BagThingItem::OnClick() {
    // The mark is cleared in the shared data before the server is told, so a second tap sends
    // nothing.
    if (std::exchange(bagList->is_new, 0) == 1) {
        image_new->SetActive(false);
        SharedCall::Ask(PROTOCOLS::bagClick, {{"bag_id", bagList->bag_id}}, &SharedCall::Ignore,
                        &SharedCall::Ignore, Asking::Quiet); // nobody waits for it
    }
    // Presents go to the detail page, where their number is chosen. If the mark is out of date,
    // the tap only redraws the cell: somebody who wanted to put away a thing that has just ended
    // would otherwise start it again.
    if (BagUse::IsPresent(*bagList))
        About();
    else if (image_hasUse->IsSwitchedOn() != BagUse::IsInUse(*bagList)) // it has ended by itself
        SetData(bagList);
    else
        BagUse::Tap(bagList);
}
