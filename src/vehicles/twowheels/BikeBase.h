// BikeBase: a bike. Its pedals turn under the driver's feet while there is power, and its tyres leave marks.
#pragma once

#include "vehicles/twowheels/TWVController.h"

namespace TwoWheelVehicle {

class TWVSkidmarks;

class BikeBase final : public TWVController {
    DESCRIBED(BikeBase)

    void InitDataConfig(const std::string& modelId) override;

protected:
    void Created() override;
    void Destroyed() override;
    void Inputs_Horizontal(float motorInput) override;

private:
    Ref<Node> mPedalTran, mIK_LefLeg, mIK_RightLeg, mIK_LefLeg_Follow, mIK_RightLeg_Follow;
    Ref<TWVSkidmarks> mTWVSkidmarks;
    float mPedalRot = 0; // degrees
};

} // namespace TwoWheelVehicle
