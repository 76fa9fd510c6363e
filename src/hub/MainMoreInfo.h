// MainMoreInfo: the page with all rooms of a tab, two in a row. Near its end it loads more.
#pragma once

#include "social/feed/RequestListItem.h"

namespace engine {
class Label;
class ListRow;
class ListView;
} // namespace engine
class HomeTabList;
class RefreshListData;
class RoomData;

class MainMoreInfo final : public Behaviour {
    DESCRIBED(MainMoreInfo)

    void SetData(const Shared<HomeTabList>& tab); // opens it
    void OnClick();                               // closes it
    void SetActive(bool show);

private:
    void ShowList(const RefreshListData& rooms); // from the first one on
    void AddList(const List<Shared<RoomData>>& rooms);
    void Failed();
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int index);
    int RoomRows() const {
        return (int(roomdatas.size()) + mItemCountPerRow - 1) / mItemCountPerRow;
    }
    void SetState(LoadingRowState state);
    void LoadNearEnd();
    void LoadMore();

    // From the template.
    Ref<engine::ListView> loopListView2;
    Ref<engine::Label> text;
    Ref<Node> empty;

    Shared<HomeTabList> homeTabList1;
    List<Shared<RoomData>> roomdatas;
    int curpage = 1;
    int total = 0;
    LoadingRowState mLoadingTipStatus = LoadingRowState::Idle;
    static constexpr int mItemCountPerRow = 2;
};
