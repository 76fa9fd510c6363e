#include "ugc/cloth/UIDecalView.h"

#include "assets/cache/ResourceUtility.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/Toggle.h"
#include "engine/controls/ToggleGroup.h"
#include "engine/gfx/Texture.h"
#include "engine/ui/Picture.h"
#include "media/PersonViewConfig.h"
#include "ugc/cloth/UICreateClothDataModel.h"

DESCRIBE(UIDecalView, Behaviour, FIELDS(Cell))

void UIDecalView::Show() {
    ThisNode().SetActive(true);
    ShowList();
    Cell->Parent()->Get<engine::ToggleGroup>()->SetAllOff(); // each can be chosen once more
}

// One that isn't there can't be chosen. What didn't come is asked for once more the next time.
void UIDecalView::ShowList() {
    for (const auto& sticker : PersonViewConfig::Stickers()) {
        const std::string id = sticker->id;
        auto known = Cell->Parent()->Find(id);
        auto cell = known ? known : MakeCell(id);
        auto icon = cell->FindDeep("icon")->Get<engine::Picture>();
        if (icon->Texture())
            continue;
        auto show = [cell, icon](const Ref<engine::Texture>& picture) {
            if (!cell || !picture)
                return;
            icon->SetTexture(picture);
            cell->Get<engine::Toggle>()->SetInteractable(true);
        };
        VantaClient::ResourceUtility::GetWebTexture(
            MainAccountData::Instance()->cdn_url + "/photo/" + std::string(sticker->url), show);
    }
}

Ref<Node> UIDecalView::MakeCell(const std::string& id) const {
    auto cell = Cell->CopyAs(id, Cell->Parent());
    cell->SetActive(true);
    auto toggle = cell->Get<engine::Toggle>();
    toggle->SetInteractable(false);
    toggle->changed.Add([icon = cell->FindDeep("icon")->Get<engine::Picture>()](bool on) {
        if (on)
            UICreateClothDataModel::Get()->UpdateData(UICreateClothDataModel::CurPaintTexture,
                                                      icon->Texture());
    });
    return cell;
}
