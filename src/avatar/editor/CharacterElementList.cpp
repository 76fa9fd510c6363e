/*
 * Lays a flat list of elements out in rows of four and builds a row when the list view asks for
 * it. Init replaces the elements and RefreshList appends a page. A pull beyond the end asks the
 * model for more, and isRefreshing holds back further requests until a page arrives. The choice is
 * kept in the elements, since a cell may not exist.
 */
#include "avatar/editor/CharacterElementList.h"

#include "avatar/editor/CharacterElementItem.h"
#include "avatar/editor/ElementListData.h"
#include "avatar/editor/UICharacterModel.h"
#include "engine/controls/ListView.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumGameModel.h"

DESCRIBE(CharacterElementList, Behaviour)

using engine::ListRow, engine::ListView;

void CharacterElementList::Created() {
    loopList = ThisNode().GetBelow<ListView>(Inactive::Include);
    loopList->Scroll()->keepsDrags = true;
    loopList->Scroll()->dragged.Add({this, [this](const engine::PointerEvent&) { OnListDrag(); }});
}

int CharacterElementList::RowCount() const {
    // Rounds up: 9 elements give (9 + 3) / 4 = 3 rows, and none give 0.
    return (int(m_ElementListDataList.size()) + mItemCountPerRow - 1) / mItemCountPerRow;
}

void CharacterElementList::Init(const Elements& array) {
    m_ElementListDataList = array;
    isRefreshing = false;
    curPage = 1;
    ThisNode().SetActive(true);
    loopList->Start(RowCount(), this, &CharacterElementList::OnGetItemByIndex);
}

void CharacterElementList::RefreshList(const Elements& array, int page) {
    // An empty page leaves isRefreshing set, so further pulls ask for nothing until Init.
    if (array.empty())
        return;
    isRefreshing = false;
    curPage = page;
    // Counted before the insertion: 6 elements end in row 1, half full. Four more make 3 rows, and
    // row 1 has to be drawn again to show its two new cells.
    const int last = RowCount() - 1; // the new things may fill it up
    m_ElementListDataList.insert(m_ElementListDataList.end(), array.begin(), array.end());
    loopList->SetCount(RowCount());
    loopList->RefreshRow(last);
}

// Their cells may be out of sight.
void CharacterElementList::Mark(const Shared<ElementListData>& element) {
    // Empty entries are skipped, so a null element matches nothing and clears every mark.
    for (const auto& other : m_ElementListDataList)
        if (other)
            other->isSelect = other == element;
}

Ref<ListRow> CharacterElementList::OnGetItemByIndex(const Ref<ListView>& listView, int row) {
    if (row < 0)
        return {};
    auto line = listView->NewRow("roomlistitems");
    auto cells = line->ThisNode().GetOrAdd<CharacterElementItemss>();
    for (int column = 0; column < mItemCountPerRow; ++column) {
        // With 9 elements, row 2 begins at index 8: column 0 is shown and the other three are
        // hidden.
        int i = row * mItemCountPerRow + column;
        bool isThere = i < int(m_ElementListDataList.size()) && m_ElementListDataList[i];
        cells->SetActive(column, isThere);
        if (isThere)
            cells->InitData(column, m_ElementListDataList[i]);
    }
    return line;
}

void CharacterElementList::OnListDrag() {
    const auto& scroll = loopList->Scroll();
    const float room = scroll->Room().y, offset = scroll->Offset().y;
    // Content that fits needs a pull of 40 or more; with a room of 300 the offset has to pass 320.
    const bool isPulled = room <= 0 ? offset >= 40 : offset > room + 20;
    if (isPulled && !isRefreshing && curPage < maxPage)
        RefreshRequest();
}

void CharacterElementList::RefreshRequest() {
    isRefreshing = true;
    loopList->Scroll()->Stop();
    auto model = brask::uikit::Emvc::Inst()->ModelMgr()->GetModel(EnumGameModel::UICharacterModel);
    model.As<UICharacterModel>()->AddElementList();
}
