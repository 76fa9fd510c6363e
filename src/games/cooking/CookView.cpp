/*
 * Lists recipes with their ingredients, compares these with the bag and starts the cooking. Each
 * cell works out what is missing when it gets its data. A tap then either hands the recipe to the
 * page, or first offers the missing goods and hands it over afterwards.
 */
#include "games/cooking/CookView.h"

#include "config/tables/CfgManager.h"
#include "core/events/MessageTypes.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "games/cooking/CookingAniView.h"
#include "inventory/BagList.h"
#include "ui/widgets/PictureLoader.h"

namespace Cooking {

DESCRIBE(CookView, CookingView2, FIELDS(txt_name))
DESCRIBE(Cookitem, Behaviour, FIELDS(rawImage_icon, txt_name, tran_par, obj_item), METHODS(PickOn))

void CookView::Show(const Ref<Node>& cell, const Shared<CFG_Vantor_cookbook>& row) {
    cell->Get<Cookitem>()->SetData(row, this);
}

int CookView::GetBagListTings(const std::string& ingredient) const {
    auto found = std::ranges::find_if(
        bagData, [&](const auto& thing) { return thing->item_id == ingredient; });
    return found == bagData.end() ? 0 : (*found)->item_count;
}

void CookView::PickOn(const Shared<CFG_Vantor_cookbook>& row) {
    // This may also be called from the purchase, by which time the page can be closed.
    if (!IsOpen())
        return;
    txt_name->SetText(row->cookbook_name);
    // Must be set before Sure, which orders the meal of nowChooseData.
    nowChooseData = row;
    Sure(CookingAniView::OnceMade(row, EffectPos()));
}

void Cookitem::SetData(const Shared<CFG_Vantor_cookbook>& row, const Ref<CookView>& view) {
    data = row;
    cookView = view;
    txt_name->SetText(row->cookbook_name);
    PictureLoader::Show(rawImage_icon, row->cookbook_icon, DownType::Texture);
    ShowCost();
}

void Cookitem::ShowCost() {
    // The cost reads like "a,2|b,1": an id and a number for each ingredient. Entries with an
    // unknown id or without a number are skipped, neither shown nor asked for.
    for (const std::string& entry : engine::Split(data->cookbook_cost, "|")) {
        const auto parts = engine::Split(entry, ",");
        const auto* ingredient = CfgManager::Instance().dic_vantor_food_ingredients.Get(parts[0]);
        if (!ingredient || parts.size() < 2)
            continue;
        // With 1 held and 3 needed, the label says 1/3 and 2 go on the list of missing goods.
        const int held = cookView->GetBagListTings(parts[0]), needed = engine::ToInt(parts[1]);
        if (held < needed) {
            auto missing = Create<GoodsSaveData>();
            missing->goods_id = (*ingredient)->food_ingredients_goods_id;
            missing->goods_num = needed - held;
            goodsSaveDatas.push_back(missing);
        }
        auto cell = obj_item->Copy(tran_par);
        cell->SetActive(true);
        cell->GetBelow<engine::Label>()->SetText(Format("{0}/{1}", held, needed));
        PictureLoader::Show(cell->GetBelow<engine::Picture>(), (*ingredient)->food_ingredients_icon,
                            DownType::Texture);
    }
}

void Cookitem::PickOn() {
    if (goodsSaveDatas.empty())
        return cookView->PickOn(data);
    Watcher::Dispatch(MessageTypes::Open_CommonBuy, Any(goodsSaveDatas),
                      Callback<>(this, [this] { cookView->PickOn(data); }), Callback<Json>());
}

} // namespace Cooking
