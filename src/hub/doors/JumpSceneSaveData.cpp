/*
 * Registers the door's settings by name; the constant ToOwnHome isn't among them.
 */
#include "hub/doors/JumpSceneSaveData.h"

namespace ObjComponentConfig {

DESCRIBE(JumpSceneSaveData, ComponentData,
         FIELDS(roomid, doorid, triggerType, startlocalPoint, endLocalPoint, isguide))

} // namespace ObjComponentConfig
