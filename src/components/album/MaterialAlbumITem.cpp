/*
 * Fills a cell of the album from a row and keeps that row, so that a tap can hand it to the list
 * above. The list decides whether the cell is marked.
 */
#include "components/album/MaterialAlbumITem.h"

#include "components/album/UniversityMapMaterialList.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(MaterialAlbumITem, Behaviour, FIELDS(aniIcon, Name, Chosen), METHODS(OnTap))

void MaterialAlbumITem::SetItemData(const Shared<PersonList>& row, bool isChosen) {
    data = row;
    PictureLoader::Show(aniIcon, row->pathUrl, DownType::Texture);
    ShowTranslated(Name, row->info);
    Chosen->SetActive(isChosen);
}

void MaterialAlbumITem::OnTap() { ThisNode().GetAbove<UniversityMapMaterialList>()->Choose(data); }
