/*
 * Fills a grid with stickers whose pictures come from the web, and publishes the tapped one in
 * UICreateClothDataModel as CurPaintTexture. Cells are kept between openings, so Show makes only
 * those that are new and loads only pictures still lacking.
 */
#include "ugc/cloth/UIDecalView.h"

#include "assets/cache/ResourceUtility.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/Button.h"
#include "engine/gfx/Texture.h"
#include "engine/ui/Picture.h"
#include "media/PersonViewConfig.h"
#include "ugc/cloth/UICreateClothDataModel.h"

DESCRIBE(UIDecalView, Behaviour, FIELDS(Cell))

// One that isn't there can't be chosen. What didn't come is asked for once more the next time.
void UIDecalView::Show() {
    ThisNode().SetActive(true);
    for (const auto& sticker : PersonViewConfig::Stickers()) {
        const std::string id = sticker->id;
        // A cell bears its sticker's id as its name, which is how the next Show finds it. Ids
        // therefore have to differ.
        auto known = Cell->Parent()->Find(id);
        auto cell = known ? known : MakeCell(id);
        auto icon = cell->FindDeep("icon")->Get<engine::Picture>();
        if (icon->Texture())
            continue;
        auto show = [cell, icon](const Ref<engine::Texture>& picture) {
            // The picture may come after the cell is gone, or not at all.
            if (!cell || !picture)
                return;
            icon->SetTexture(picture);
            cell->Get<engine::Button>()->SetInteractable(true);
        };
        VantaClient::ResourceUtility::GetWebTexture(
            MainAccountData::Instance()->cdn_url + "/photo/" + std::string(sticker->url), show);
    }
}

Ref<Node> UIDecalView::MakeCell(const std::string& id) const {
    auto cell = Cell->CopyAs(id, Cell->Parent());
    cell->SetActive(true);
    auto button = cell->Get<engine::Button>();
    button->SetInteractable(false);
    // The texture is read at the tap, because the icon is still empty when the cell is made.
    button->clicked.Add([icon = cell->FindDeep("icon")->Get<engine::Picture>()] {
        UICreateClothDataModel::Get()->UpdateData(UICreateClothDataModel::CurPaintTexture,
                                                  icon->Texture());
    });
    return cell;
}
