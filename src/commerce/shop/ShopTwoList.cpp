/*
 * Fills a growing list with goods, page by page. Open sets what is wanted and restarts the list,
 * whose Ask first fetches the kinds if there are any, then the goods. Choosing a kind changes
 * wanted_ and restarts with the goods alone. When prices change, the rows already there are
 * renewed in place, and goods that are gone drop out.
 */
#include "commerce/shop/ShopTwoList.h"

#include "commerce/shop/ShopGoodItem.h"
#include "commerce/shop/ShopModel.h"
#include "commerce/shop/ShopTwoControl.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/ListRow.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "engine/scene/Resting.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"

DESCRIBE(ShopTwoList, GrowingList, FIELDS(mType, sumText, TypeTwoList, TypeItem))

using Types = List<Shared<tab_list>>;

// A full page fills 8 whole rows. Count rounds up: 25 goods make (25 + 2) / 3 = 9 rows, the last
// with one cell in use.
constexpr int InRow = 3, PageSize = 24;

void ShopTwoList::Created() {
    GrowingList::Created();
    Watcher::On(ShopModel::PricesChanged, {this, &ShopTwoList::OnPrices});
}

void ShopTwoList::Open(const ShopProxy::Wanted& wanted, const std::string& title) {
    wanted_ = wanted;
    // Without kinds they count as known, so Ask goes straight to the goods.
    knowsTypes_ = !HasTypes();
    mType->SetText(title);
    TypeTwoList->SetActive(false);
    AskAnew();
}

void ShopTwoList::AskAnew() {
    // Emptied before Restart, because Count, IsComplete and the number of the next page all come
    // from it.
    goods_ = {};
    sumText->SetText("");
    Restart();
}

void ShopTwoList::OnPrices() {
    // The base's AskAnew is named outright, since this class's own would empty the list.
    GrowingList::AskAnew();
    // Holds a copy of the rows as they were when asked, as more pages may have come by the time of
    // the answer.
    auto came = [this, asked = goods_.rows](const ShopProxy::Goods& told) {
        if (const int gone = ShopProxy::RenewOffered(goods_.rows, asked, told)) {
            goods_.Shrink();
            GrowingList::AskAnew();
            // The total covers pages not loaded yet, so it is lowered rather than counted anew: 50
            // with 2 gone becomes 48.
            ShowSum(sum_ - gone);
        }
        Refresh();
    };
    ShopProxy::AskAgain(prices_, goods_.rows, {this, came});
}

// All of the shop's goods together have none, and neither has what was found.
bool ShopTwoList::HasTypes() const { return engine::ToInt(wanted_.type_id) > 0; }

void ShopTwoList::Ask(const Callback<bool>& done) {
    if (knowsTypes_)
        return AskGoods(done);
    // One Ask covers both steps, and done is called once at the end of either. After a refusal
    // knowsTypes_ stays false, so the next Ask begins with the kinds again.
    auto came = [=, this](const Types& types) {
        OnTypes(types);
        AskGoods(done);
    };
    ShopTwoControl::Instance()->GetTypeTwo(wanted_.type_id, IfWanted(came),
                                           {this, [done](const Json&) { done(false); }});
}

// -- The kinds -------------------------------------------------------------------------------------------------------

void ShopTwoList::OnTypes(const Types& types) {
    // Set even for an empty answer, so that further pages don't ask for the kinds again.
    knowsTypes_ = true;
    if (types.empty())
        return;
    auto chosen = std::ranges::find_if(
        types, [this](const auto& type) { return type->goods_sub_type_id == wanted_.sub_type_id; });
    // A second-level kind that isn't among them falls back to the first, and wanted_ follows, so
    // chip and goods agree.
    if (chosen == types.end())
        chosen = types.begin();
    wanted_.type_id = (*chosen)->goods_type_id; // some servers send the kinds of all titles
    wanted_.sub_type_id = (*chosen)->goods_sub_type_id;
    mType->SetText(engine::PeersText(Translated((*chosen)->goods_type_name)));
    TypeTwoList->SetActive(true);
    // Goes through a copy, since destroying chips may change the children. TypeItem itself must
    // stay: the new chips are copied from it.
    for (Node* chip : std::vector(TypeItem->Parent()->Children()))
        if (chip != TypeItem.Get())
            Destroy(chip);
    for (const auto& type : types) {
        auto chip =
            TypeItem->CopyAs("TypeItem" + std::string(type->goods_sub_type_id), TypeItem->Parent());
        chip->SetActive(true);
        chip->GetBelow<engine::Label>(Inactive::Include) // maybe behind another page
            ->SetText(engine::PeersText(Translated(type->goods_sub_type_name)));
        auto toggle = chip->Get<engine::Toggle>();
        // Set silently, and before the listener is added, so that marking the chip doesn't restart
        // the list in the middle of its Ask.
        toggle->SetOnSilently(type == *chosen);
        if (type == *chosen)
            StartRoutine(engine::Resting(BringToSight(chip)));
        toggle->changed.Add({this, [this, type](bool isOn) {
                                 if (isOn)
                                     Choose(type);
                             }});
    }
}

Routine ShopTwoList::BringToSight(Ref<Node> chip) {
    co_await engine::NextFrame(); // they have their places then
    // The chip may have been destroyed during that frame by newer kinds.
    if (chip)
        TypeTwoList->Get<engine::ScrollView>()->ScrollTo(*chip,
                                                         engine::ScrollView::Bring::ToCentre);
}

void ShopTwoList::Choose(const Shared<tab_list>& type) {
    // knowsTypes_ stays true, so the chips remain and only goods are asked for.
    wanted_.type_id = type->goods_type_id;
    wanted_.sub_type_id = type->goods_sub_type_id;
    AskAnew();
}

// -- The goods -------------------------------------------------------------------------------------------------------

int ShopTwoList::Count() const { return (int(goods_.rows.size()) + InRow - 1) / InRow; }

void ShopTwoList::ShowSum(int sum) {
    sum_ = sum;
    sumText->SetText(Translated("{0}件单品", {ToText(sum)}));
}

void ShopTwoList::AskGoods(const Callback<bool>& done) {
    auto came = [=, this](const Shared<GoodsPage>& page) {
        // Filled before done is called, as Count and IsComplete read it.
        goods_.Add(page->list, page->total, &GoodBase::goods_id);
        ShowSum(page->total);
        done(true);
    };
    ShopTwoControl::Instance()->GetShop(wanted_, goods_.page + 1, PageSize, IfWanted(came),
                                        {this, [done](const Json&) { done(false); }});
}

void ShopTwoList::ShowRow(const Ref<engine::ListRow>& row, int index) {
    std::string ids;
    for (int i = 0; i < InRow; ++i) {
        std::size_t number = std::size_t(index * InRow + i);
        auto cell = row->ThisNode().Child(i);
        // With 8 goods, row 2 holds numbers 6 and 7 and hides its third cell. Cells are switched
        // on again too, as a row may have shown fewer before.
        cell->SetActive(number < goods_.rows.size());
        if (number >= goods_.rows.size())
            continue;
        ids += goods_.rows[number]->goods_id + " ";
        cell->Get<ShopGoodItem>()->LoadData(goods_.rows[number]);
    }
    row->SetThing(ids); // goods move up when one is sold out
}
