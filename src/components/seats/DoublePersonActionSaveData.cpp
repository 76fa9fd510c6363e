/*
 * Names the fields of a double seat's saved data for DESCRIBE.
 */
#include "components/seats/DoublePersonActionSaveData.h"

namespace ObjComponentConfig {

DESCRIBE(DoublePersonActionSaveData, ComponentData,
         FIELDS(FirstAction, SecondAction, ThirdAction, iconPath, iconName))

} // namespace ObjComponentConfig
