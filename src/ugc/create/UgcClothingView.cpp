/*
 * Fills a tab with clothes to paint and, apart from them, a note with the number of pieces left
 * today. Load and the replies are shared by both classes; the virtual Works decides what a tile
 * shows. The plain tab gives the description, while the collection gives the prices and puts a
 * tile for a new piece first. A tap on a garment ends in Choose, one on the new tile in Create.
 */
#include "ugc/create/UgcClothingView.h"

#include "config/language/MultipleLanguageManager.h"
#include "scene/document/ElementData.h"
#include "ugc/cloth/UICreateClothDataModel.h"
#include "ugc/cloth/UICreateClothProxy.h"
#include "ugc/create/UgcCreateProxy.h"
#include "ugc/create/UgcGrid.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(UgcClothingView, UgcTabPage, FIELDS(mUGCList), METHODS(OnClickCreate))
DESCRIBE(UgcCollectionView, UgcClothingView)

using brask::uikit::Emvc;

void UgcClothingView::OpenForm() {
    UgcTabPage::OpenForm();
    // Asked for at each opening and apart from the clothes, so either reply may come first.
    UICreateClothProxy::Get()->UGCTime({this, &UgcClothingView::ShowLeftover});
}

void UgcClothingView::Load() {
    // With no clothes yet, this shows an empty grid in the plain tab and the tile for a new piece
    // in the collection.
    mUGCList->Begin(Works({}));
    UgcCreateProxy::Get()->GetElementUGCSystem({this, &UgcClothingView::ShowList}, 0, 0, 0, 1, 100,
                                               Refused(), How());
}

void UgcClothingView::ShowLeftover(const int& pieces) {
    mUGCList->SetNote(Translated("今日剩余创作") + ": " + ToText(pieces));
}

void UgcClothingView::ShowList(const List<Shared<ElementData>>& clothes) {
    mUGCList->Show(Works(clothes));
}

std::vector<UgcWork> UgcClothingView::Works(const List<Shared<ElementData>>& clothes) const {
    std::vector<UgcWork> works;
    // Each tile's callback shares ownership of its garment, so the garment outlives the list it
    // came in.
    for (const auto& cloth : clothes)
        works.push_back({.icon = cloth->model_icon,
                         .name = cloth->model_name,
                         .about = cloth->element_desc,
                         .open = [cloth] { Choose(cloth); }});
    return works;
}

std::vector<UgcWork> UgcCollectionView::Works(const List<Shared<ElementData>>& clothes) const {
    std::vector<UgcWork> works{
        {.icon = "", .name = "自己做一件", .open = &Create, .kind = UgcWork::Kind::New}};
    for (const auto& cloth : clothes)
        works.push_back({.icon = cloth->model_icon,
                         .name = cloth->model_name,
                         .jb = cloth->element_jb,
                         .zs = cloth->element_zs,
                         .open = [cloth] { Choose(cloth); }});
    return works;
}

// -- Into the design -----------------------------------------------------------------------------------------------

void UgcClothingView::Create() {
    // Either page may be absent, so each is looked up and checked; those found are hidden before
    // the choice of clothes is called for.
    for (auto page : {EnumUIView::UgcCreateView, EnumUIView::PersonalCenterView})
        if (auto view = Emvc::Inst()->ViewMgr()->GetView(page))
            view->Hide();
    SendMessage(GameCustomEvent::OPEN_CREATE_SELECTCLOTH_VIEW);
}

void UgcClothingView::Choose(const Shared<ElementData>& cloth) {
    // Opens no page itself: it only hands the garment to the data model, under the key Cloth.
    Emvc::Inst()
        ->ModelMgr()
        ->GetModel(EnumGameModel::UICreateClothDataModel)
        ->UpdateData(UICreateClothDataModel::Cloth, cloth);
}
