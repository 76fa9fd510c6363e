/*
 * Builds the sifting page from a FilterCondition and turns the user's choices into a
 * GoodsSiftData. Open() makes a group of toggles for each criterion and stores every toggle in
 * options_ with a function that writes its choice. Confirm() runs those functions for the toggles
 * that are on, puts the result into ShopModel and opens the list of goods found.
 */
#include "commerce/shop/ShopSift.h"

#include "commerce/shop/ShopController.h"
#include "commerce/shop/ShopModel.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Toggle.h"
#include "engine/controls/ToggleGroup.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"

DESCRIBE(ShopSift, Behaviour, FIELDS(filterCellGo), METHODS(Refresh, Confirm, Close))

void ShopSift::Open(const Shared<FilterCondition>& condition) {
    // options_ and types_ refer to toggles and a group from the last opening, so they are emptied
    // before those nodes are destroyed.
    options_.clear();
    types_ = nullptr;
    // Goes through a copy of the children, since destroying nodes may change the list itself.
    // filterCellGo stays, as the groups are copied from it.
    for (Node* group : std::vector(filterCellGo->Parent()->Children()))
        if (group != filterCellGo.Get())
            Destroy(group);
    AddChoices("排序方式", condition->order_type, &SortOrder::order_name, &SortOrder::order_id,
               &GoodsSiftData::order_type);
    AddChoices("价格类型", condition->money_type, &MoneyOrder::money_name, &MoneyOrder::money_id,
               &GoodsSiftData::money_type);
    AddChoices("价格区间", condition->money_region, &MoneyRegion::region_name,
               &MoneyRegion::region_id, &GoodsSiftData::money_region);
    AddChoices("性别选择", condition->gender, &GenderType::gender_name, &GenderType::gender_id,
               &GoodsSiftData::gender);
    for (const auto& top : condition->goods_types)
        if (top)
            AddTypes(*top);
}

template <class R>
void ShopSift::AddChoices(const std::string& title, const List<Shared<R>>& choices, Text R::* name,
                          int R::* id, Shared<R> GoodsSiftData::* chosen) {
    // Made with the first choice that isn't null, so a criterion without choices gets no heading.
    Ref<Node> group;
    for (const auto& choice : choices) {
        if (!choice)
            continue;
        if (!group)
            group = AddGroup(title);
        // Copies the number now and creates the record only on Confirm(). Just the id is filled
        // in; the name stays empty.
        AddOption(group, (*choice).*name, [=, number = (*choice).*id](GoodsSiftData& data) {
            data.*chosen = Create<R>();
            (*(data.*chosen)).*id = number;
        });
    }
}

void ShopSift::AddTypes(const GoodsTopType& top) {
    if (top.childrens.empty())
        return;
    auto group = AddGroup(top.goods_type_name);
    // The types of all top kinds share the toggle group of the first one, because GoodsSiftData
    // has room for a single goods_types. Choosing sub-type 12 below top kind 2 gives goods_type_id
    // 2, goods_sub_type_id 12 and goods_third_type_id 0.
    if (!types_)
        types_ = group->GetBelow<engine::ToggleGroup>();
    for (const auto& type : top.childrens) {
        if (!type)
            continue;
        int topId = engine::ToInt(top.goods_type_id), id = engine::ToInt(type->goods_sub_type_id);
        AddOption(group, type->goods_sub_type_name, [=](GoodsSiftData& data) {
            data.goods_types = Create<GoodsSiftType>();
            data.goods_types->goods_type_id = topId;
            data.goods_types->goods_sub_type_id = id;
        })->SetGroup(types_);
    }
}

Ref<Node> ShopSift::AddGroup(const std::string& title) {
    auto group = filterCellGo->CopyAs("Group", filterCellGo->Parent());
    group->SetActive(true);
    group->Find("Title")->Get<engine::Label>()->SetText(engine::PeersText(Translated(title)));
    return group;
}

Ref<engine::Toggle> ShopSift::AddOption(const Ref<Node>& group, const std::string& name,
                                        const Choose& choose) {
    auto first = group->Find("Options/filterLevelCellGo");
    auto option = first->CopyAs(name, first->Parent());
    option->SetActive(true);
    option->GetBelow<engine::Label>()->SetText(engine::PeersText(Translated(name)));
    auto toggle = option->Get<engine::Toggle>();
    options_.emplace_back(toggle, choose);
    return toggle;
}

void ShopSift::Refresh() {
    // Only switches the toggles off; siftData in the model stays until Confirm().
    for (const auto& [toggle, choose] : options_)
        toggle->SetOn(false);
}

void ShopSift::Close() { ShopController::Back(); }

void ShopSift::Confirm() {
    // Starts from an empty record each time, so a criterion without a choice stays null and
    // nothing is left over from an earlier sifting.
    auto data = Create<GoodsSiftData>();
    for (const auto& [toggle, choose] : options_)
        if (toggle->IsOn())
            choose(*data);
    ShopModel::Instance()->siftData = data;
    ShopController::OpenSubBySift();
}
