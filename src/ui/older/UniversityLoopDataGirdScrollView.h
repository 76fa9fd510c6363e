// UniversityLoopDataGirdScrollView: a grid of records, of which only the rows in sight exist. The row
// template is the node "item", with a cell for every record of a row: UniversityLoopDataItem or a
// subclass.
//
//   mGrid->OnClick(goods);
#pragma once

#include "ui/older/AnyList.h"

namespace engine {
class ListRow;
class ListView;
} // namespace engine
class UniversityLoopDataItem;

// The row.
class UniversityLoopDataGird final : public Behaviour {
    DESCRIBED(UniversityLoopDataGird)

    void Created() override;

    std::vector<Ref<UniversityLoopDataItem>> MatItems;
};

class UniversityLoopDataGirdScrollView : public Behaviour {
    DESCRIBED(UniversityLoopDataGirdScrollView)

    virtual void OnClick(const AnyList& personLists); // shows these; empty ones are left out
    virtual void OnDeleteBtnClicked();                // after mListItemTotalCount has changed
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& listView, int index);

    std::vector<Any> CommonList;
    int mListItemTotalCount = 0;
    int mItemCountPerRow = 2;

    void Created() override;

protected:
    int RowCount() const;

    Ref<engine::ListView> mLoopListView;
};
