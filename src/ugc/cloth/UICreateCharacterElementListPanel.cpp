/*
 * Fills a scrolling list with a cell per garment, copied from the template Item. Init is called
 * with the whole list so far: if it merely grew, the new cells are appended and the scroll
 * position stays; otherwise the list is built anew. Reaching the end asks the model for more
 * clothes.
 */
#include "ugc/cloth/UICreateCharacterElementListPanel.h"

#include "assets/cache/ResourceUtility.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "scene/document/ElementData.h"
#include "ugc/cloth/UICreateClothController.h"
#include "ugc/cloth/UICreateClothDataModel.h"
#include "ugc/create/UgcClothingView.h"
#include "ui/lists/EndInSight.h"

#include <algorithm>

DESCRIBE(UICreateCharacterElementListPanel, Behaviour, FIELDS(Item, Nothing))

using VantaClient::ResourceUtility;

void UICreateCharacterElementListPanel::Init(const List<Shared<ElementData>>& clothes) {
    auto content = Item->Parent();
    // True when the shown records are the beginning of the new list. With 3 shown and 5 given,
    // only cells 3 and 4 are made below; an empty panel counts as a fresh start.
    const bool goesOn = !shown_.empty() && shown_.size() <= clothes.size() &&
                        std::equal(shown_.begin(), shown_.end(), clothes.begin());
    if (!goesOn) {
        shown_.clear();
        // Item lies in content too and is copied again below, so it has to survive the clearing.
        ResourceUtility::ClearChildren(content, 1);
        auto list = Get<engine::ScrollView>();
        list->SetOffset({});
        EndInSight::Watch(
            list, {UICreateClothDataModel::Get(), &UICreateClothDataModel::LoadMoreClothes});
    }
    Nothing->SetActive(clothes.empty() && clothes.IsSet()); // unset: they didn't come
    const auto before = shown_.size();
    shown_ = clothes;
    for (auto i = before; i < clothes.size(); ++i) {
        const auto& cloth = clothes[i];
        auto cell = Item->Copy(content);
        cell->SetActive(true);
        ResourceUtility::SetWebIcon(cell->FindDeep("icon")->Get<engine::Picture>(),
                                    cloth->model_icon);
        ShowTranslated(cell->FindDeep("name")->Get<engine::Label>(), cloth->element_name);
        cell->Get<engine::Button>()->clicked.Add([cloth] { UgcClothingView::Choose(cloth); });
        auto shop = cell->FindDeep("shop");
        shop->SetActive(!cloth->goods_id.empty());
        shop->Get<engine::Button>()->clicked.Add(
            [cloth] { UICreateClothController::Instance()->JumpToShopDetail(cloth->goods_id); });
    }
}
