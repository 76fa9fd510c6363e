#include "games/singing/SingPersonActionComponent.h"

namespace ObjComponentConfig {
DESCRIBE(SingPersonActionSaveData, ComponentData, FIELDS(isExcuteGenerIcon))
}

DESCRIBE(SingPersonActionComponent, ComponentUniBase)
