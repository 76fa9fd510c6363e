/*
 * Puts a ride's segments in order of speed and looks up the one that fits. SegmentAt relies on
 * SortSegments having run, as it takes the first match and doesn't test for null entries.
 */
#include "components/rides/TakeRideSaveData.h"

#include <map>

namespace ObjComponentConfig {

DESCRIBE(TakeRideAnimatorSegment, Record,
         FIELDS(actionName, objectActionDesc, objectActionName, objectActionIcon, personActionDesc,
                personActionName, personActionIcon, arrivespeed, action_sound_effect))
DESCRIBE(SwerveNodeSegment, Record, FIELDS(localPoint))
DESCRIBE(TakeRideSaveData, ComponentData,
         FIELDS(rideLocalPoint, rideLocalRotate, takeRideAnimatorSegments, speedMax, speedMin,
                addspeed, swerveRadio, isjump, jumpAddSpeed, jumpMaxHeight, swerveMode, swerveAxis,
                swerveNodeSegments, jumpAcitonData))

bool TakeRideSaveData::SortSegments() {
    // emplace keeps the first of equal speeds: 5, 0, 5, 2 becomes 0, 2, 5 with the earlier 5. Null
    // entries are dropped.
    std::map<float, Shared<TakeRideAnimatorSegment>> bySpeed;
    for (const auto& segment : std::exchange(takeRideAnimatorSegments, {}))
        if (segment)
            bySpeed.emplace(segment->arrivespeed, segment);
    for (const auto& [speed, segment] : bySpeed)
        takeRideAnimatorSegments.push_back(segment);
    return !bySpeed.empty();
}

Shared<TakeRideAnimatorSegment> TakeRideSaveData::SegmentAt(float speed) const {
    // With 0, 2 and 5, a speed of 1 or 2 finds 2, and 9 finds 5 by the line after the loop.
    for (const auto& segment : takeRideAnimatorSegments)
        if (segment->arrivespeed >= speed)
            return segment;
    return takeRideAnimatorSegments.empty() ? nullptr : takeRideAnimatorSegments.back();
}

} // namespace ObjComponentConfig
