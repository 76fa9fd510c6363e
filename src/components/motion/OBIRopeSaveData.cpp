/*
 * Registers the saved fields of a rope and of the settings that hold a list of ropes.
 */
#include "components/motion/OBIRopeSaveData.h"

namespace ObjComponentConfig {

DESCRIBE(ObiRopeSubitemData, Record,
         FIELDS(localStartPoint, StartPoint, size, length, lengththrold, sizethrold))
DESCRIBE(OBIRopeSaveData, ComponentData,
         FIELDS(durationTime, damping, triggerType, distanceSpace, datas))

} // namespace ObjComponentConfig
