// BoxExtendSaveData: where the trigger box of a placed object is; see TriggerExtendComponent.
#pragma once

#include "components/framework/ComponentData.h"

namespace ObjComponentConfig {

class BoxExtendSaveData : public ComponentData {
    DESCRIBED(BoxExtendSaveData)

    bool isWorldTransform = false; // the first three count, else the local ones
    Vector3 Position, Scale, Rotate;
    Vector3 LocalPosition, LocalRotate, LocalScale = Vector3::One;
};

} // namespace ObjComponentConfig
