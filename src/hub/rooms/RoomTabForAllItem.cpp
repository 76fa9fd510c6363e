/*
 * Grows a grid of room cards. SetData puts in ten at most; AllItemNeedRefresh then tells whether
 * more are due, and SetAllItemCallback gets them, ending in Finish whether or not rooms came. A
 * room whose id is already in roomids gets no second card.
 */
#include "hub/rooms/RoomTabForAllItem.h"

#include "hub/HomePageData.h"
#include "hub/MainController.h"
#include "hub/rooms/RoomTabListItem.h"

DESCRIBE(RoomTabForAllItem, RoomTabBlock, FIELDS(roomitem, grid, loading))

void RoomTabForAllItem::SetData(const Shared<HomeTabList>& tab) {
    RoomTabBlock::SetData(tab);
    total = tab->room_list->total;
    constexpr std::size_t atFirst = 10;
    AddRooms(tab->room_list->room_list, atFirst);
}

void RoomTabForAllItem::AddRooms(const List<Shared<RoomData>>& rooms, std::size_t most) {
    for (std::size_t i = 0; i < std::min(rooms.size(), most); ++i) {
        const std::string id = rooms[i]->room_id;
        if (roomids.Contains(id))
            continue;
        roomids.push_back(id);
        auto cell = roomitem->Copy(grid);
        roomTabListItems.push_back(cell->Get<RoomTabListItem>());
        roomTabListItems.back()->InitData(rooms[i]);
    }
}

bool RoomTabForAllItem::AllItemNeedRefresh() const {
    // With a total of 250, more are due until there are 99 cards; the last page is added whole and
    // may go past that.
    return int(roomTabListItems.size()) < std::min(total, maxCount);
}

void RoomTabForAllItem::SetAllItemCallback(const Callback<>& action) {
    action1 = action;
    loading->SetActive(true);
    constexpr int count = 24;
    // SetData leaves curpage at 0, so this asks for page 1 first, and AddRooms skips what is
    // already shown.
    MainController::GetInstance()->GetListData(
        homeTabList1, curpage + 1, {this, &RoomTabForAllItem::AddList}, count,
        int(roomTabListItems.size()) + 1, false, {this, &RoomTabForAllItem::Finish});
}

void RoomTabForAllItem::AddList(const List<Shared<RoomData>>& rooms) {
    curpage = homeTabList1->room_list->page;
    total = homeTabList1->room_list->total;
    AddRooms(rooms, rooms.size());
    Finish();
}

void RoomTabForAllItem::Finish() {
    loading->SetActive(false);
    // Emptied before it runs, so that the callback may ask for more at once.
    std::exchange(action1, {})();
}
