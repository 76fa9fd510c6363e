/*
 * Feeds a list view with one cell for each record. OnClick stores the records and starts the list
 * with OnGetItemByIndex as its source of rows; the list then asks back by index, and each answer
 * is a row whose cell has been given its record.
 */
#include "ui/older/UniversityLoopDataVerticalScrollView.h"

#include "engine/controls/ListView.h"
#include "ui/older/UniversityLoopDataItem.h"

using engine::ListRow;
using engine::ListView;

DESCRIBE(UniversityLoopDataVerticalScrollView, Behaviour)

void UniversityLoopDataVerticalScrollView::Created() {
    mLoopListView = ThisNode().GetOrAdd<ListView>();
}

void UniversityLoopDataVerticalScrollView::OnClick(const AnyList& personLists) {
    CommonList = personLists;
    std::erase(CommonList, nullptr);
    int count = int(CommonList.size());
    // Start happens once and hands over the callback. Later records need only a new count and a
    // refresh.
    if (mLoopListView->IsStarted())
        OnDeleteBtnClicked(count);
    else
        mLoopListView->Start(count, this, &UniversityLoopDataVerticalScrollView::OnGetItemByIndex);
}

void UniversityLoopDataVerticalScrollView::OnDeleteBtnClicked(int count) {
    // A count below the number of records is allowed and hides the last ones; a larger one would
    // ask for records that don't exist.
    if (!mLoopListView->IsStarted() || count < 0 || count > int(CommonList.size()))
        return;
    mLoopListView->SetCount(count);
    mLoopListView->Refresh();
}

Ref<ListRow> UniversityLoopDataVerticalScrollView::OnGetItemByIndex(const Ref<ListView>& listView,
                                                                    int index) {
    if (index < 0 || index >= int(CommonList.size()) || !CommonList[index])
        return {};
    auto row = listView->NewRow("item");
    auto cell = row->Get<UniversityLoopDataItem>();
    // The flag stays with the row, so a row that is handed out again gets new data without a
    // second Init.
    if (!std::exchange(row->isInitialised, true))
        cell->Init();
    cell->SetItemData(CommonList[index], index);
    return row;
}
