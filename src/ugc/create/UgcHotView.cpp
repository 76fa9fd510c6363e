/*
 * Fills the hub's first tab with copies of three template cells: two rows of scenes, one of
 * clothes and one of models. Load asks UgcCreateProxy for the three lists separately, and an
 * answer clears and refills just its own rows, so they may come in any order and more than once.
 * The methods for more of a kind leave this page for the tab of that kind.
 */
#include "ugc/create/UgcHotView.h"

#include "core/events/Hearing.h"
#include "editor/modelbuilder/RTCElementSegment.h"
#include "proto/records/gooddata.h"
#include "scene/document/ElementData.h"
#include "ugc/SceneLikes.h"
#include "ugc/create/UGCPropView.h"
#include "ugc/create/UgcClothingView.h"
#include "ugc/create/UgcCreateForm.h"
#include "ugc/create/UgcCreateProxy.h"
#include "ugc/create/UgcGrid.h"
#include "ugc/create/UgcSceneView.h"

#include <ranges>

DESCRIBE(UgcHotView, UgcTabPage, FIELDS(row0, row1, row2, row3, sceneCell, clothCell, modelCell),
         METHODS(MoreScenes, MoreClothes, MoreModels))

constexpr int ScenesInRow = 5, WorksInRow = 10;

void UgcHotView::Listen(bool on) {
    Hearing(this, on)(SceneLikes::dianzan_or_Undianzan, &UgcHotView::OnLiked);
}
void UgcHotView::OnLiked(const std::string&, const int&) {
    // Both rows are drawn again from the proxy's list, so it does not matter which scene was
    // liked; a cached list comes at once.
    UgcCreateProxy::Get()->GetSceneUgcSystem({this, &UgcHotView::ShowSceneList});
}

void UgcHotView::Load() {
    auto lists = UgcCreateProxy::Get();
    // If one list is refused, Load runs again for all three. Those that are cached by then come at
    // once and are merely redrawn.
    lists->GetSceneUgcSystem({this, &UgcHotView::ShowSceneList}, Refused(), How());
    lists->GetElementUGCSystem({this, &UgcHotView::ShowClothList}, 0, 0, 0, 1, WorksInRow,
                               Refused(), How());
    // Without How(): GetElementModelSystem takes no such argument and asks quietly in any case.
    lists->GetElementModelSystem({this, &UgcHotView::ShowPropList}, 1, WorksInRow, Refused());
}

void UgcHotView::MoreScenes() {
    ThisNode().GetAbove<UgcCreateForm>()->InitIndex(int(UgcTab::Scenes));
}
void UgcHotView::MoreClothes() {
    ThisNode().GetAbove<UgcCreateForm>()->InitIndex(int(UgcTab::Clothing));
}
void UgcHotView::MoreModels() {
    ThisNode().GetAbove<UgcCreateForm>()->InitIndex(int(UgcTab::Models));
}

// Needed before each refill: a like or a new Load shows a list again, and its cells would
// otherwise stand behind the old ones.
void UgcHotView::Clear(const Ref<Node>& row) {
    for (const auto children = row->Children(); Node * cell : children)
        if (cell->IsSwitchedOn()) // not those to copy
            Destroy(cell);
}

void UgcHotView::Add(const Ref<UgcCell>& cell, const Ref<Node>& row, const UgcWork& work) {
    auto copy = cell->ThisNode().Copy(row);
    // The cell to copy is switched off, and so is its copy at first. Being switched on is also how
    // Clear knows the cells it may destroy.
    copy->SetActive(true);
    copy->Get<UgcCell>()->Show(work);
}

void UgcHotView::ShowSceneList(const Json& reply) {
    Clear(row0);
    Clear(row1);
    int count = 0;
    for (const auto& goods : UgcSceneView::Scenes(reply)) {
        if (count == 2 * ScenesInRow)
            break;
        // Scenes 0 to 4 go to row0 and 5 to 9 to row1; the loop ends at 10. The open callback
        // holds its own share of goods, which it needs after this list is gone.
        Add(sceneCell, count++ < ScenesInRow ? row0 : row1,
            {.icon = goods->goods_icon,
             .name = goods->goods_name,
             .likes = goods->zan_num,
             .uses = goods->buy_num,
             .open = [goods] { UgcSceneView::OnClickSceneItem(goods); }});
    }
    // From the sixth scene on; with 5 or fewer the second row would be an empty gap.
    row1->SetActive(count > ScenesInRow);
}

void UgcHotView::ShowClothList(const List<Shared<ElementData>>& clothes) {
    Clear(row2);
    for (const auto& cloth : clothes | std::views::take(WorksInRow)) // servers may send more
        Add(clothCell, row2,
            {.icon = cloth->model_icon,
             .name = cloth->model_name,
             .about = cloth->element_desc,
             .open = [cloth] { UgcClothingView::Choose(cloth); }});
}

void UgcHotView::ShowPropList(const Json& reply) {
    Clear(row3);
    for (const auto& model : UGCPropView::Models(reply) | std::views::take(WorksInRow))
        Add(modelCell, row3,
            {.icon = model->model_icon, .name = model->element_name, .open = [model] {
                 UGCPropView::OnClickBack(model);
             }});
}
