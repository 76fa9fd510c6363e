/*
 * Describes a seat's saved settings field by field, with the names spelled just as the class
 * spells its members.
 */
#include "components/seats/SingPersonActionSaveData.h"

namespace ObjComponentConfig {

DESCRIBE(SingPersonActionSaveData, ComponentData,
         FIELDS(istweenCombine, isShareIcon, iconSharePosition, iconShareLoaclPosition,
                BinderActionLists, iconPath, iconName, cameraImmediatelyUsed, isExcuteGenerIcon,
                personLimits, isUsedWorldPosition, isNotRemoteSensing))

} // namespace ObjComponentConfig
