// DetailIOnlineItem: one of the rooms that show a scene, on its page: how full it is. A tap chooses it, a
// second one leaves the choice to the server.
#pragma once

namespace engine {
class Label;
}
class RoomOnlineData;

class DetailIOnlineItem final : public Behaviour {
    DESCRIBED(DetailIOnlineItem)

    // `action` hears which one is chosen now; -1: none. Without a room it stands for one that is still to come.
    void SetData(const Shared<RoomOnlineData>& roomOnlineData, int index,
                 const Callback<int>& action);
    void Refresh(int i); // that one is chosen
    void BtnClick();

private:
    // From the template.
    Ref<Node> green, yellow, red;
    Ref<Node> select;
    Ref<engine::Label> heilineTex, num;

    Shared<RoomOnlineData> roomOnlineData;
    Callback<int> action;
    int index = -1;
};
