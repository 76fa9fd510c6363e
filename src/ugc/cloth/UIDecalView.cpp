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

void UIDecalView::ShowList() {
    auto content = Cell->Parent();
    if (content->Children().size() > 1)
        return;
    for (const auto& sticker : PersonViewConfig::Stickers()) {
        auto cell = Cell->Copy(content);
        cell->SetActive(true);
        cell->SetName(std::string(sticker->id));
        auto show = [cell](const Ref<engine::Texture>& picture) {
            if (!cell || !picture)
                return;
            cell->FindDeep("icon")->Get<engine::Picture>()->SetTexture(picture);
            cell->Get<engine::Toggle>()->changed.Add([picture](bool on) {
                if (on)
                    UICreateClothDataModel::Get()->UpdateData(
                        UICreateClothDataModel::CurPaintTexture, picture);
            });
        };
        VantaClient::ResourceUtility::GetWebTexture(
            MainAccountData::Instance()->cdn_url + "/photo/" + std::string(sticker->url), show);
    }
}
