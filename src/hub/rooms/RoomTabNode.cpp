/*
 * Builds one block for each tab in the server's list, then passes later calls on to those blocks.
 * ShowHomeTab picks a template by the tab's two codes, Add copies it into the grid and fills it,
 * and the refs kept here are what the other methods ask.
 */
#include "hub/rooms/RoomTabNode.h"

#include "hub/HomePageData.h"
#include "hub/rooms/RoomTabForAllItem.h"
#include "hub/rooms/RoomTabItem.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(RoomTabNode, Behaviour,
         FIELDS(roomitemGrid, roomitemobj, roomitemallobj, roomitempartyobj, roomitemfrirndobj))

void RoomTabNode::ShowHomeTab(const List<Shared<HomeTabList>>& tabs) {
    // Any block made so far ends the call, so a second list neither doubles nor updates them. An
    // empty list makes none, and the next one still counts.
    if (!roomTabItems.empty() || roomTabForAllItem || roomTabFriendItem || roomTabPartyItem)
        return;
    for (const auto& tab : tabs) {
        // Both codes must be "0": with another room_type the tab becomes an ordinary block.
        if (tab->room_type == "0" && tab->room_tab == "0")
            roomTabForAllItem = Add<RoomTabForAllItem>(roomitemallobj, tab);
        else if (tab->room_tab == "5")
            roomTabFriendItem = Add<RoomTabFriendItem>(roomitemfrirndobj, tab);
        else if (tab->room_tab == "6")
            roomTabPartyItem = Add<RoomTabPartyItem>(roomitempartyobj, tab);
        else
            roomTabItems.push_back(Add<RoomTabItem>(roomitemobj, tab));
    }
}

template <class T>
Ref<T> RoomTabNode::Add(const Ref<Node>& block, const Shared<HomeTabList>& tab) {
    auto node = block->Copy(roomitemGrid);
    node->SetActive(true);
    auto made = node->Get<T>();
    made->SetData(tab);
    return made;
}

void RoomTabNode::JundgeIsGame(int type) {
    for (const auto& block : roomTabItems)
        if (block->IsGame(type))
            return;
    if (roomTabFriendItem && roomTabFriendItem->IsGame(type))
        return;
    // Reached when no block before it said yes; the block of all rooms isn't asked.
    if (!roomTabPartyItem || !roomTabPartyItem->IsGame(type))
        Toast("这里还没有房间");
}

bool RoomTabNode::AllItemNeedRefresh() const {
    return roomTabForAllItem && roomTabForAllItem->AllItemNeedRefresh();
}
// The action isn't kept here, so the block must exist first.
void RoomTabNode::SetAllItemCallback(const Callback<>& action) {
    if (roomTabForAllItem)
        roomTabForAllItem->SetAllItemCallback(action);
}
