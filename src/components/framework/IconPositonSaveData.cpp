/*
 * Describes the icon record as a ComponentData with five named fields.
 */
#include "components/framework/IconPositonSaveData.h"

namespace ObjComponentConfig {

DESCRIBE(IconPositonSaveData, ComponentData,
         FIELDS(Position, LocalPosition, iconPath, iconName, isWorldTransform))

} // namespace ObjComponentConfig
