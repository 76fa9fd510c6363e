// UniversityLoopDataVerticalScrollView: a list with a record in each row, of which only the rows in
// sight exist. The row template is the node "item", with a UniversityLoopDataItem.
//
//   /Levels: {list: , UniversityLoopDataVerticalScrollView: , in Viewport/Content: {/item: {UpgradeVIPItem: , ...}}}
//   mLevels->OnClick(levels);
#pragma once

#include "ui/older/AnyList.h"

namespace engine {
class ListRow;
class ListView;
} // namespace engine

class UniversityLoopDataVerticalScrollView : public Behaviour {
    DESCRIBED(UniversityLoopDataVerticalScrollView)

    void OnClick(const AnyList& personLists); // shows these; empty ones are left out
    // After CommonList has changed: as many rows, from the place where the list is.
    virtual void OnDeleteBtnClicked(int count);
    virtual Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& listView, int index);

    std::vector<Any> CommonList;

    void Created() override;

protected:
    Ref<engine::ListView> mLoopListView;
};
