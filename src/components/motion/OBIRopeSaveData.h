// OBIRopeSaveData: the settings of what hangs from ropes, such as a swing.
#pragma once

#include "components/framework/ComponentData.h"

namespace ObjComponentConfig {

class ObiRopeSubitemData final : public Record { // a rope
    DESCRIBED(ObiRopeSubitemData)

    Vector3 localStartPoint, StartPoint; // where it hangs; the first one is for the editor
    float size = 0.1f, length = 1;
    float lengththrold = 0.1f; // how much longer it gets for each unit that the weight sinks
    float sizethrold = 0.1f;   // how much thicker it is, up to twice as thick
    float thingsSize = 0;      // not saved: how large the thing was when it got this length
};

class OBIRopeSaveData final : public ComponentData {
    DESCRIBED(OBIRopeSaveData)

    float durationTime = 0.1f; // seconds in which somebody's weight pulls it down
    float damping = 0.01f;     // of how it swings after that
    int triggerType = 0;       // a TriggerType
    float distanceSpace = 1;   // how far down
    List<Shared<ObiRopeSubitemData>> datas;
};

} // namespace ObjComponentConfig
