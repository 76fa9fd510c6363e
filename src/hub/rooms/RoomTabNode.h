// RoomTabNode: the blocks of rooms on the hub's page, one for each tab that the server lists.
#pragma once

class HomeTabList;
class RoomTabForAllItem;
class RoomTabFriendItem;
class RoomTabItem;
class RoomTabPartyItem;

class RoomTabNode final : public Behaviour {
    DESCRIBED(RoomTabNode)

    void ShowHomeTab(const List<Shared<HomeTabList>>& tabs); // once
    void JundgeIsGame(int type); // opens the page with all rooms of that kind

    // -- The block of all rooms, which grows --------------------------------------------------------------------
    bool AllItemNeedRefresh() const;
    void SetAllItemCallback(const Callback<>& action);

private:
    template <class T>
    Ref<T> Add(const Ref<Node>& block, const Shared<HomeTabList>& tab);

    // From the template: where they go, and what they are copied from.
    Ref<Node> roomitemGrid;
    Ref<Node> roomitemobj, roomitemallobj, roomitempartyobj, roomitemfrirndobj;

    std::vector<Ref<RoomTabItem>> roomTabItems;
    Ref<RoomTabForAllItem> roomTabForAllItem;
    Ref<RoomTabFriendItem> roomTabFriendItem;
    Ref<RoomTabPartyItem> roomTabPartyItem;
};
