/*
 * Names every field of the record to the engine, also those that are only kept for its editor.
 */
#include "components/animation/UniversityActionData.h"

namespace ObjComponentConfig {

DESCRIBE(UniversityActionData, Record,
         FIELDS(iconPosition, iconLoaclPosition, Position, Scale, Rotate, LocalPosition,
                LocalRotate, LocalScale, endLocalPosition, allNodesData, actionName, actionDesc,
                actionIcon, isalignHeight, isEndToDefault))

} // namespace ObjComponentConfig
