// IconPositonSaveData: where the icon of a placed object floats, and which one; see
// TriggerExtendComponent.
#pragma once

#include "components/framework/ComponentData.h"

namespace ObjComponentConfig {

class IconPositonSaveData final : public ComponentData {
    DESCRIBED(IconPositonSaveData)

    Vector3 Position;      // in the world, with isWorldTransform
    Vector3 LocalPosition; // else
    Text iconPath = "";    // the address of a picture of its own
    Text iconName = "None";
    bool isWorldTransform = false;
};

} // namespace ObjComponentConfig
