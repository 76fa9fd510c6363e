/*
 * Shows records in rows of mItemCountPerRow cells. OnClick takes a new list and starts the list
 * view the first time, later it only recounts and refreshes. The view gets its rows from
 * OnGetItemByIndex, which fills them from CommonList.
 */
#include "ui/older/UniversityLoopDataGirdScrollView.h"

#include "engine/controls/ListView.h"
#include "ui/older/UniversityLoopDataItem.h"

using engine::ListRow;
using engine::ListView;

DESCRIBE(UniversityLoopDataGird, Behaviour)
DESCRIBE(UniversityLoopDataGirdScrollView, Behaviour, FIELDS(mItemCountPerRow))

void UniversityLoopDataGird::Created() {
    for (Node* cell : ThisNode().Children())
        MatItems.push_back(cell->GetOrAdd<UniversityLoopDataItem>());
}

void UniversityLoopDataGirdScrollView::Created() {
    mLoopListView = ThisNode().GetOrAdd<ListView>();
}

int UniversityLoopDataGirdScrollView::RowCount() const {
    // Rounds up: 7 records at 3 a row make (7 + 2) / 3 = 3 rows. mItemCountPerRow must not be 0.
    return (mListItemTotalCount + mItemCountPerRow - 1) / mItemCountPerRow;
}

void UniversityLoopDataGirdScrollView::OnClick(const AnyList& personLists) {
    CommonList = personLists;
    // Goes before the count, so that null records leave no gaps.
    std::erase(CommonList, nullptr);
    mListItemTotalCount = int(CommonList.size());
    if (mLoopListView->IsStarted())
        OnDeleteBtnClicked();
    else
        mLoopListView->Start(RowCount(), this, &UniversityLoopDataGirdScrollView::OnGetItemByIndex);
}

void UniversityLoopDataGirdScrollView::OnDeleteBtnClicked() {
    mLoopListView->SetCount(RowCount());
    mLoopListView->Refresh();
}

Ref<ListRow> UniversityLoopDataGirdScrollView::OnGetItemByIndex(const Ref<ListView>& listView,
                                                                int index) {
    if (index < 0)
        return {};
    auto row = listView->NewRow("item");
    auto cells = row->ThisNode().GetOrAdd<UniversityLoopDataGird>();
    // The flag stays with the row, so the cells of a reused row aren't initialised again.
    if (!std::exchange(row->isInitialised, true))
        for (const auto& cell : cells->MatItems)
            cell->Init();
    for (int i = 0; i < mItemCountPerRow; ++i) {
        // With 3 a row, row 2 starts at record 6; of 7 records it shows that one and switches its
        // other two cells off.
        int record = index * mItemCountPerRow + i;
        const auto& cell = cells->MatItems.at(i);
        bool isThere = record < int(CommonList.size()) && CommonList[record];
        cell->ThisNode().SetActive(isThere);
        if (isThere)
            cell->SetItemData(CommonList[record], record);
    }
    return row;
}
