// TakeRideSaveData: how a thing carries its rider: how fast it goes, and what both show and sound like meanwhile.
#pragma once

#include "components/framework/ComponentData.h"

namespace ObjComponentConfig {

// What shows up to a speed. The names are those of clips and of a sound to be downloaded; none: nothing changes.
class TakeRideAnimatorSegment final : public Record {
    DESCRIBED(TakeRideAnimatorSegment)

    Text actionName, objectActionDesc, objectActionName, objectActionIcon;
    Text personActionDesc, personActionName, personActionIcon;
    float arrivespeed = 0; // 0: its sound is heard once
    Text action_sound_effect;
};

class SwerveNodeSegment final : public Record {
    DESCRIBED(SwerveNodeSegment)
    Vector3 localPoint;
};

class TakeRideSaveData final : public ComponentData {
    DESCRIBED(TakeRideSaveData)

    Vector3 rideLocalPoint, rideLocalRotate; // of the seat
    List<Shared<TakeRideAnimatorSegment>> takeRideAnimatorSegments;
    float speedMax = 0, speedMin = 0;
    float addspeed = 0;    // in a second of galloping
    float swerveRadio = 0; // how quickly it turns
    bool isjump = false;
    float jumpAddSpeed = 0;
    float jumpMaxHeight = 0; // kept for others, as the next three
    int swerveMode = 0, swerveAxis = 0;
    List<Shared<SwerveNodeSegment>> swerveNodeSegments;
    Shared<TakeRideAnimatorSegment> jumpAcitonData;

    // One for each speed, from slow to fast. False without a list.
    bool SortSegments();
    // What fits the speed; beyond the fastest that one.
    Shared<TakeRideAnimatorSegment> SegmentAt(float speed) const;
};

} // namespace ObjComponentConfig
