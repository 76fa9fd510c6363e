// TweenBinderSaveData: the way of a placed object that moves by itself: a lift, a swing, a door.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/TriggerType.h"

namespace ObjComponentConfig {

// A point of the way. The local values are for objects that are parts of another one.
class GlimraSegmentData final : public Record {
    DESCRIBED(GlimraSegmentData)

    int Ease = 0;                                            // an engine::Ease, of the way here
    float RunTimes = 0;                                      // seconds for that way
    float Delaytime_P = 0, Delaytime_R = 0, Delaytime_S = 0; // how long it rests here
    Vector3 Position, LocalPosition;
    Quaternion Rotate, LocalRotate;
    Vector3 Scale, LocalScale;
};

class TweenBinderSaveData final : public ComponentData {
    DESCRIBED(TweenBinderSaveData)

    static constexpr int Shared = 0,
                         Door = 1; // of triggerObjectType: others see it move; it closes again

    int loopType = 0;    // a TweenCourse::Loop
    float delayTime = 0; // seconds before it sets out
    TriggerType triggerType = TriggerType::Click;
    bool followTween = false;   // told to the room, otherwise not used
    bool isOpenRigbody = false; // it pushes what stands in its way
    List<engine::Shared<GlimraSegmentData>> tweenSets;
    bool waitExcuteDone = false; // nobody can start it again before it is there
    int triggerObjectType = 0;
};

} // namespace ObjComponentConfig
