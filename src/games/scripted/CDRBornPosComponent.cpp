/*
 * Describes both components and their saved records to the type system; only the born position
 * saves a field, its id.
 */
#include "games/scripted/CDRBornPosComponent.h"

DESCRIBE(CDRBornPosComponent, TypedComponent)
DESCRIBE(CDRPropComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(CDRBornPosSaveData, ComponentData, FIELDS(id))
DESCRIBE(CDRPropSaveData, ComponentData)
} // namespace ObjComponentConfig
