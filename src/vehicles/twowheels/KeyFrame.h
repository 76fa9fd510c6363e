// KeyFrame: a point of a curve as texts have it, such as how much of its torque a gear gives at a speed:
//
//   {"list": [{"time": 0, "value": 1}, {"time": 25, "value": 1.25}]}
#pragma once

#include "engine/scene/ClipKeys.h"

namespace TwoWheelVehicle {

class KeyFrame final : public Record {
    DESCRIBED(KeyFrame)
    double inTangent = 0, inWeight = 0, outTangent = 0, outWeight = 0, time = 0, value = 0;
};

class KeyFrameList final : public Record {
    DESCRIBED(KeyFrameList)
    List<Shared<KeyFrame>> list;

    engine::ClipKeys Curve() const; // through their values; of those at one time, the first
};

// For each gear, by the speed in km/h.
const std::vector<engine::ClipKeys>& EngineTorqueCurves();

} // namespace TwoWheelVehicle
