// MatGirdScrollView: the paints that are still to be paid, three in a row.
#pragma once

#include "core/Singleton.h"

class MatInfo;
class MatItem;
namespace engine {
class ListRow;
class ListView;
} // namespace engine

class MatItemLists final : public Behaviour {
    DESCRIBED(MatItemLists)
    List<Ref<MatItem>> MatItems;
};

class MatGirdScrollView final : public AnimatorEditor::SingleModel<MatGirdScrollView> {
    DESCRIBED(MatGirdScrollView)
    void OnClick(const List<Shared<MatInfo>>& lists);

private:
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int row);

    Ref<engine::ListView> mLoopListView;
    List<Shared<MatInfo>> CommonList;
};
