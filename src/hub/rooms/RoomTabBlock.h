// RoomTabBlock: what the blocks of rooms on the hub's page share: the name of a tab, and the way to the page
// with all of its rooms. RoomTabNode makes one for each tab.
#pragma once

namespace engine {
class Label;
}
class HomeTabList;
class RoomData;

class RoomTabBlock : public Behaviour {
    DESCRIBED(RoomTabBlock)

    virtual void SetData(const Shared<HomeTabList>& tab);
    bool IsGame(int type); // opens all rooms if these are the ones of that kind
    void OnClick();        // opens all rooms

protected:
    void ShowTitle(const HomeTabList& tab);
    virtual void LetGo() {} // a pull past the end is over, whatever came of it

    Shared<HomeTabList> homeTabList1; // none when it shows something else

private:
    void ShowAll(const List<Shared<RoomData>>&);

    Ref<engine::Label> tabtext;
};
