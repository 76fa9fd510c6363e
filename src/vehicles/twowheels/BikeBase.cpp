/*
 * Adds pedals, the rider's feet and tyre marks to the common two-wheeler. Created finds the parts,
 * sets up collider and seats, reads the row of data and gives both wheels one object for their
 * marks. From then on the base class drives, and calls Inputs_Horizontal to turn the pedals.
 */
#include "vehicles/twowheels/BikeBase.h"

#include "engine/physics/Wheel.h"
#include "vehicles/twowheels/TWVSkidmarks.h"
#include "vehicles/twowheels/TWVWheelSkidmarks.h"

#include <cmath>

namespace TwoWheelVehicle {

DESCRIBE(BikeBase, TWVController)

void BikeBase::Created() {
    TWVController::Created();
    // Comes before InitCollider and LeanTogether, which use the wheels and the chassis found here.
    FindParts();
    mLandInWaterY = 0.5f;
    if (auto body = ThisNode().Find("Chassis/body")) {
        mIK_LefLeg = body->Find("IK_LefLeg");
        mIK_RightLeg = body->Find("IK_RightLeg");
        mPedalTran = body->Find("zj_jiaoden001");
    }
    if (mPedalTran) {
        // Matches mPedalRot, which starts at 0, so that the pedals do not jump at the first turn.
        mPedalTran->SetLocalAngles({});
        mIK_LefLeg_Follow = mPedalTran->Find("IK_LefLeg_Follow");
        mIK_RightLeg_Follow = mPedalTran->Find("IK_RightLeg_Follow");
    }
    mVehicleKingType = Vehicle::VehicleKingType::Bike;
    InitCollider({front_.seen, rear_.seen});
    LeanTogether();
    InitDataConfig("9992");
    mTWVSkidmarks = TWVSkidmarks::Make();
    for (const Part* part : {&front_, &rear_}) {
        auto marks = part->wheel->ThisNode().GetOrAdd<TWVWheelSkidmarks>();
        marks->vehicleRigid = mRigid;
        marks->skidmarks = mTWVSkidmarks;
    }
}

// The marks are a node of their own, not a part of the bike, so they have to be removed with it.
void BikeBase::Destroyed() {
    if (mTWVSkidmarks)
        Destroy(&mTWVSkidmarks->ThisNode());
}

void BikeBase::InitDataConfig(const std::string& modelId) {
    if (auto row = ReadRow<Vehicle::VehicleBike>(modelId))
        Take(*row);
}

void BikeBase::Inputs_Horizontal(float motorInput) {
    constexpr float step = 2;
    if (!mPedalTran)
        return;
    // Only the sign of the power counts: each call turns by 2 degrees, a full round in 180 calls.
    mPedalRot = std::fmod(mPedalRot + (motorInput > 0 ? step : -step), 360.f);
    mPedalTran->SetLocalAngles({mPedalRot, 0, 0});
    auto follow = [](const Ref<Node>& foot, const Ref<Node>& pedal) {
        if (foot && pedal)
            foot->SetPosition(pedal->Position());
    };
    follow(mIK_LefLeg, mIK_LefLeg_Follow);
    follow(mIK_RightLeg, mIK_RightLeg_Follow);
}

} // namespace TwoWheelVehicle
