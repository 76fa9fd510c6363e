/*
 * Only names the fields of the two record types for DESCRIBE; moving an object along the points is
 * the work of TweenComponent.
 */
#include "components/motion/TweenBinderSaveData.h"

namespace ObjComponentConfig {

DESCRIBE(GlimraSegmentData, Record,
         FIELDS(Ease, RunTimes, Delaytime_P, Delaytime_R, Delaytime_S, Position, LocalPosition,
                Rotate, LocalRotate, Scale, LocalScale))

DESCRIBE(TweenBinderSaveData, ComponentData,
         FIELDS(loopType, delayTime, triggerType, followTween, isOpenRigbody, tweenSets,
                waitExcuteDone, triggerObjectType))

} // namespace ObjComponentConfig
