// VehiclePlacement: shows a vehicle from the bag before the user, who walks and turns it to where it is to stand. A frame
// on the ground tells whether there is room.
#pragma once

class BagList;
namespace engine {
class BoxCollider;
}
namespace UtilExtraByCustom {
class BoxCol;
}

namespace Vehicle {

class VehiclePlacement final : public Behaviour {
    DESCRIBED(VehiclePlacement)

    void Begin(const Shared<BagList>& item); // in place of another one
    void Ro();                               // a quarter to the right
    bool Sure();                             // has it put there; false: there is no room
    void ClearObj();
    bool CanShow() const { return canShow; }

    Listeners<bool> changed; // whether there is room
    Listeners<> failed;      // it can't be shown; the user has been told

protected:
    void PerFrame() override;
    void Destroyed() override { ClearObj(); }

private:
    void Show(const Ref<Node>& model);
    void CanCreateFun(bool isFree);
    void Follow();

    Shared<BagList> bagList;
    Ref<Node> obj_thing, node; // the vehicle, and the frame below it
    Ref<UtilExtraByCustom::BoxCol> boxCol;
    bool canShow = false;
    float disPos = 3; // ahead of the user
    float ro = 0;     // to the right, in degrees
};

} // namespace Vehicle
