/*
 * Slides in a page with the rooms of one tab and lengthens the list as the user nears its end.
 * SetData opens it with the rooms the tab already holds. LoadMore gets more through
 * MainController::GetListData, which adds them to that same tab, and AddList copies them back from
 * there. homeTabList1 tells late replies from wanted ones, as it changes with the tab and is null
 * once the page is closed.
 */
#include "hub/MainMoreInfo.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/ListView.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "hub/HomePageData.h"
#include "hub/MainController.h"
#include "hub/rooms/RoomTabListItem.h"
#include "ui/lists/EndInSight.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(MainMoreInfo, Behaviour, FIELDS(loopListView2, text, empty), METHODS(OnClick))

using engine::ListRow;
using engine::ListView;

void MainMoreInfo::SetData(const Shared<HomeTabList>& tab) {
    ThisNode().SetActive(true);
    auto& page = ThisNode().Rectangle();
    // Stops a slide that is still running, so that two don't move the page at once.
    engine::KillTweens(this);
    // Starts one full width off and ends at 0: for a width of 800, a t of 0.25 puts the page at
    // 600.
    engine::StartTween(this, 0.5f, [&page, width = page.Width()](float t) {
        page.SetAnchoredPosition({width * (1 - t), page.AnchoredPosition().y});
    }).SetEase(engine::Ease::OutCubic);
    ShowTranslated(text, tab->tab_name);
    homeTabList1 = tab;
    ShowList(*tab->room_list);
}

void MainMoreInfo::OnClick() {
    SendMessage(GameCustomEvent::ShowMainMoreInfo, Any());
    SetActive(false);
}

void MainMoreInfo::SetActive(bool show) {
    if (!show) {
        mLoadingTipStatus = LoadingRowState::Idle;
        homeTabList1 = nullptr; // rooms that are on their way come too late
    }
    ThisNode().SetActive(show);
}

// -- The list: the row after all rooms says that more can come -----------------------------------------------------

void MainMoreInfo::ShowList(const RefreshListData& rooms) {
    mLoadingTipStatus = LoadingRowState::Idle;
    curpage = rooms.page;
    total = rooms.total;
    roomdatas = rooms.room_list;
    empty->SetActive(roomdatas.empty());
    EndInSight::Watch(loopListView2->Scroll(), {this, &MainMoreInfo::LoadNearEnd});
    // 5 rooms make rows 0 to 2, and row 3 is the one for loading.
    loopListView2->Start(RoomRows() + 1, this, &MainMoreInfo::OnGetItemByIndex);
}

Ref<ListRow> MainMoreInfo::OnGetItemByIndex(const Ref<ListView>& list, int index) {
    if (index == RoomRows()) {
        auto row = list->NewRow("requestitem");
        auto last = row->Get<RequestListItem>();
        last->again = {this, &MainMoreInfo::LoadMore};
        last->SetLoaingState(mLoadingTipStatus);
        return row;
    }
    auto row = list->NewRow("roomlistitems");
    auto cells = row->Get<RoomTabListItemss>();
    for (int i = 0; i < mItemCountPerRow; ++i) {
        // Row 2 holds rooms 4 and 5. With 5 rooms there is no room 5, and the second cell gets
        // null.
        std::size_t room = index * mItemCountPerRow + i;
        cells->InitData(i, room < roomdatas.size() ? roomdatas[room] : nullptr);
    }
    return row;
}

void MainMoreInfo::SetState(LoadingRowState state) {
    mLoadingTipStatus = state;
    loopListView2->RefreshRow(RoomRows());
}

void MainMoreInfo::LoadNearEnd() {
    // Scrolling sets off no second request while one is under way. After a failure it may try
    // again.
    if (int(roomdatas.size()) < total && mLoadingTipStatus != LoadingRowState::Loading)
        LoadMore();
}

void MainMoreInfo::LoadMore() {
    SetState(LoadingRowState::Loading);
    constexpr int count = 24;
    // Wraps a callback so that it runs only if the page still shows the tab it asked for.
    auto ofThisTab = [this, tab = homeTabList1](auto then) {
        return [=, this](const auto&... rooms) {
            if (tab == homeTabList1)
                (this->*then)(rooms...);
        };
    };
    // The numbering starts at 1, so with 10 rooms here the request begins at 11.
    MainController::GetInstance()->GetListData(
        homeTabList1, curpage + 1, {this, ofThisTab(&MainMoreInfo::AddList)}, count,
        int(roomdatas.size()) + 1, false, {this, ofThisTab(&MainMoreInfo::Failed)});
}

void MainMoreInfo::AddList(const List<Shared<RoomData>>& rooms) {
    SetState(LoadingRowState::Idle);
    // GetListData has already updated the tab's record when it calls back, so page and total are
    // read from there.
    curpage = homeTabList1->room_list->page;
    total = homeTabList1->room_list->total;
    if (rooms.empty())
        return;
    roomdatas = homeTabList1->room_list->room_list; // with those from an earlier look
    loopListView2->SetCount(RoomRows() + 1);
    loopListView2->Refresh(); // the last row may have got its second room
}

void MainMoreInfo::Failed() { SetState(LoadingRowState::Failed); }
