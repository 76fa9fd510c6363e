// RoomTabForAllItem: the block of all rooms, two in a row, which grows while the page is scrolled.
#pragma once

#include "hub/rooms/RoomTabBlock.h"

class RoomTabListItem;

class RoomTabForAllItem final : public RoomTabBlock {
    DESCRIBED(RoomTabForAllItem)

    void SetData(const Shared<HomeTabList>& tab) override;
    bool AllItemNeedRefresh() const; // whether there are more
    // Gets more; called when they, or nothing, came.
    void SetAllItemCallback(const Callback<>& action);

private:
    void AddRooms(const List<Shared<RoomData>>& rooms, std::size_t most);
    void AddList(const List<Shared<RoomData>>& rooms);
    void Finish();

    // From the template.
    Ref<Node> roomitem; // copied for each room
    Ref<Node> grid;
    Ref<Node> loading; // shows while more are on their way

    std::vector<Ref<RoomTabListItem>> roomTabListItems;
    List<std::string> roomids;
    int curpage = 0;
    int total = 0;
    static constexpr int maxCount = 99;
    Callback<> action1;
};
