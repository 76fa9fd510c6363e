// VehicleSeat: a place in a vehicle, with who sits there, and the trigger beside it that offers it to the user.
#pragma once

#include "engine/physics/ContactHandler.h"

namespace engine {
class HeadEffector;
}

namespace Vehicle {

class VehicleBase;

struct VehicleRoleIKPoint {
    static constexpr unsigned None = 9999; // the number of what is no seat

    Ref<Node> mIK_LefLeg, mIK_RightLeg, mIK_LeftHand, mIK_RightHand, mIK_Body; // where limbs go
    Ref<engine::HeadEffector> mHeadEffector;
    Ref<Node> mRolePoint;    // carries who sits there
    Ref<Node> mCollider;     // offers the seat; hidden while it is taken
    Ref<Node> mDropOffPoint; // where they stand afterwards
    unsigned mSeatIndex = 0; // 0 is the driver's
    std::string mUserId;     // "": it is free
    Ref<Node> mUserObj;      // their avatar, until that is built anew

    bool IsDriver() const { return mSeatIndex == 0; }
};

class VehicleSeatBase final : public Behaviour, public engine::ContactHandler {
    DESCRIBED(VehicleSeatBase)

    void InitCont(const Ref<VehicleBase>& vehicle, int seatIndex);

    void OnTriggerEnter(const Ref<engine::Collider>& other) override;
    void OnTriggerStay(const Ref<engine::Collider>& other) override;
    void OnTriggerExit(const Ref<engine::Collider>& other) override;

    int mSeatIndex = 0;
    Ref<VehicleBase> mVehicle;
};

// One that is seen, and turned as it turns at the driver's.
struct VehicleWheelRotateSync {
    Ref<Node> wheelTran;
    Quaternion receiveRot, beforeReceiveRot;
};

} // namespace Vehicle
