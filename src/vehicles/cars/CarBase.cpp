/*
 * Prepares a car when it is created: its mass, the steering wheel the driver holds, the road
 * wheels and the table's values. InitWheel has to come before InitCollider, as it fills the list
 * handed over there.
 */
#include "vehicles/cars/CarBase.h"

namespace Car {

DESCRIBE(CarBase, CarController)

void CarBase::Created() {
    CarController::Created();
    mRigMass = 2000;
    mLandInWaterY = 0.5f;
    mVehicleKingType = Vehicle::VehicleKingType::Car;
    if (auto place = ThisNode().Find("FangXiangPan"); place && !place->Children().empty())
        mCarFangXiangPan = GetRoleIKPointTran(place->Children().front());
    InitWheel();
    InitCollider(mCarAllWheel);
    InitDataConfig("9989");
}

} // namespace Car
