// CDRBornPosComponent, CDRPropComponent: places where players of a room of path robots begin, and where food lies.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"

namespace ObjComponentConfig {

class CDRBornPosSaveData final : public ComponentData {
    DESCRIBED(CDRBornPosSaveData)

    int id = 0;
};
class CDRPropSaveData final : public ComponentData {
    DESCRIBED(CDRPropSaveData)
};

} // namespace ObjComponentConfig

class CDRBornPosComponent final : public ComponentUniBase<ObjComponentConfig::CDRBornPosSaveData> {
    DESCRIBED(CDRBornPosComponent)
};
class CDRPropComponent final : public ComponentUniBase<ObjComponentConfig::CDRPropSaveData> {
    DESCRIBED(CDRPropComponent)
};
