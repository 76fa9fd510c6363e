/*
 * Names the fields under which a trigger box's place is saved.
 */
#include "components/framework/BoxExtendSaveData.h"

namespace ObjComponentConfig {

DESCRIBE(BoxExtendSaveData, ComponentData,
         FIELDS(isWorldTransform, Position, Scale, Rotate, LocalPosition, LocalRotate, LocalScale))

} // namespace ObjComponentConfig
