/*
 * Fills a cell with a paint's name, picture and price, and shows either the price or that the user
 * has it.
 */
#include "editor/cobuild/MatItem.h"

#include "config/account/MainAccountData.h"
#include "editor/cobuild/MatInfo.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(MatItem, Behaviour, FIELDS(ig, text, sz, layout, coin, diamond, haved))

void MatItem::SetItemData(const Shared<MatInfo>& itemData) {
    matInfo = itemData;
    // Set both ways each time, as a reused cell may have held a paint of the other sort.
    ThisNode().GetOrAdd<engine::CanvasGroup>()->SetBlocksPointers(!matInfo->isSettle);
    text->SetText(matInfo->mapping_pkg_name);
    PictureLoader::Show(ig, matInfo->mapping_icon, DownType::Texture);
    // One currency shows at a time: a mapping_jb of "0" means the price is read from mapping_zs.
    coin->SetActive(matInfo->IsForCoins());
    diamond->SetActive(!matInfo->IsForCoins());
    sz->SetText(MainAccountData::MoneyNumShow(
        engine::ToInt(matInfo->IsForCoins() ? matInfo->mapping_jb : matInfo->mapping_zs)));
    StartHave();
}

void MatItem::StartHave() {
    haved->SetActive(matInfo->haved);
    layout->SetActive(!matInfo->haved);
}
