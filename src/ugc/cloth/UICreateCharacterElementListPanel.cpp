#include "ugc/cloth/UICreateCharacterElementListPanel.h"

#include "assets/cache/ResourceUtility.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "scene/document/ElementData.h"
#include "ugc/cloth/UICreateClothController.h"
#include "ugc/create/UgcClothingView.h"

DESCRIBE(UICreateCharacterElementListPanel, Behaviour, FIELDS(Item, Nothing))

using VantaClient::ResourceUtility;

void UICreateCharacterElementListPanel::Init(const List<Shared<ElementData>>& clothes) {
    auto content = Item->Parent();
    ResourceUtility::ClearChildren(content, 1);
    Nothing->SetActive(clothes.empty());
    for (const auto& cloth : clothes) {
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
