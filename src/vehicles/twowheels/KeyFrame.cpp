/*
 * Turns curves written as JSON into the engine's keys, and holds the torque curves of the gears.
 * FromJson fills a KeyFrameList, and its Curve makes the keys from it.
 */
#include "vehicles/twowheels/KeyFrame.h"

#include "engine/data/Json.h"

#include <algorithm>

namespace TwoWheelVehicle {

DESCRIBE(KeyFrame, Record, FIELDS(inTangent, inWeight, outTangent, outWeight, time, value))
DESCRIBE(KeyFrameList, Record, FIELDS(list))

engine::ClipKeys KeyFrameList::Curve() const {
    engine::ClipKeys curve;
    std::vector<double> times;
    for (const auto& key : list) {
        if (!key || std::ranges::find(times, key->time) != times.end())
            continue;
        times.push_back(key->time);
        engine::ClipKey point;
        point.at = float(key->time);
        point.value = {{float(key->value)}, 1};
        // Straight lines join the keys, so tangents and weights have no effect. The first gear's
        // curve goes from 1 at 0 to 1.25 at 25, which gives 1.125 at 12.5.
        point.ease = engine::Ease::Linear;
        curve.Add(point);
    }
    return curve;
}

const std::vector<engine::ClipKeys>& EngineTorqueCurves() {
    // A key without a value counts as 0, the member's default: the first gear gives nothing from
    // 63.75 on.
    static const char* texts[] = {
        R"({"list": [{"time": 0, "value": 1}, {"time": 25, "value": 1.25}, {"time": 63.75}, {"time": 180}]})",
        R"({"list": [{"time": 0, "value": 0.25}, {"time": 36, "value": 1}, {"time": 180}]})",
        R"({"list": [{"time": 0, "value": 0.25}, {"time": 72, "value": 1}, {"time": 180}]})",
        R"({"list": [{"time": 0, "value": 0.25}, {"time": 108, "value": 1}, {"time": 180}]})",
        R"({"list": [{"time": 0, "value": 0.25}, {"time": 144, "value": 1}, {"time": 180}]})"};
    // Built once, at the first call, so the reference returned stays good for later callers.
    static const auto curves = [] {
        std::vector<engine::ClipKeys> made;
        for (const char* text : texts)
            made.push_back(engine::FromJson<KeyFrameList>(Json::Parse(text).value())->Curve());
        return made;
    }();
    return curves;
}

} // namespace TwoWheelVehicle
