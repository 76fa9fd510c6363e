/*
 * Feeds the paints of the bill to a list view, which is told the number of rows and fetches each
 * through OnGetItemByIndex.
 */
#include "editor/cobuild/MatGirdScrollView.h"

#include "editor/cobuild/MatInfo.h"
#include "editor/cobuild/MatItem.h"
#include "engine/controls/ListView.h"

DESCRIBE(MatItemLists, Behaviour, FIELDS(MatItems))
DESCRIBE(MatGirdScrollView, Behaviour, FIELDS(mLoopListView))

constexpr int InRow = 3;

void MatGirdScrollView::OnClick(const List<Shared<MatInfo>>& lists) {
    CommonList = lists;
    // Rounded up, so that a part-filled row counts: 7 paints give (7 + 2) / 3 = 3 rows, and none
    // give 0.
    mLoopListView->Start((int(CommonList.size()) + InRow - 1) / InRow, this,
                         &MatGirdScrollView::OnGetItemByIndex);
}

Ref<engine::ListRow> MatGirdScrollView::OnGetItemByIndex(const Ref<engine::ListView>& list,
                                                         int row) {
    if (row < 0 || row * InRow >= int(CommonList.size()))
        return {};
    auto shown = list->NewRow("matitem");
    auto index = std::size_t(row * InRow);
    for (const auto& cell : shown->Get<MatItemLists>()->MatItems) {
        // Of 7 paints, row 2 starts at index 6, fills one cell and hides the others.
        bool isThere = index < CommonList.size();
        cell->ThisNode().SetActive(isThere);
        if (isThere)
            cell->SetItemData(CommonList[index++]);
    }
    return shown;
}
