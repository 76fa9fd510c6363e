// DecorateFloorSwitch: chooses the floor of a home that one furnishes. It shows two at a time, and arrows where there are
// more. ScenehomeFloorSwitch is for scenes, whose users add their floors.
// Not in use yet: GetFloor.
#pragma once

namespace engine {
class Toggle;
}

class DecorateFloorSwitch : public Behaviour {
    DESCRIBED(DecorateFloorSwitch)

    int GetFloor() const { return curfloor; } // from 1
    void SetFloorCount(int count);
    void SetFloor(int floor); // and tells nobody
    virtual void AddFloorCount();
    void OnClickLeftBtn();  // a floor lower
    void OnClickRightBtn(); // a floor higher

    Listeners<int> changeflooraction; // by a tap

protected:
    void Created() override;

private:
    void Page(int by);
    void Refresh();

    std::vector<Ref<engine::Toggle>> Tabs() const { return {leftswitchbtn, rightswitchbtn}; }
    Ref<engine::Toggle> leftswitchbtn, rightswitchbtn; // the lower and the upper one
    Ref<Node> leftbtn, rightbtn;                       // the arrows

    int curfloor = 1;
    int curindex = 0; // of the floor on the lower tab

protected:
    int floorcount = 2;
};

class ScenehomeFloorSwitch final : public DecorateFloorSwitch {
    DESCRIBED(ScenehomeFloorSwitch)

    void AddFloorCount() override { SetFloorCount(floorcount + 1); }
};
