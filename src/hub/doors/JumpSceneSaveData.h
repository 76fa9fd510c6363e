// JumpSceneSaveData: the settings of a door that leads to another room.
#pragma once

#include "components/framework/ComponentData.h"

namespace ObjComponentConfig {

class JumpSceneSaveData final : public ComponentData {
    DESCRIBED(JumpSceneSaveData)

    static constexpr const char* ToOwnHome = "touserhome";

    Text roomid; // one of these, parted by ","; ToOwnHome is the user's own home
    Text doorid; // the user comes out of the door with the same one
    int triggerType = 0;
    // In the door's own space: before it, and inside.
    Vector3 startlocalPoint, endLocalPoint;
    bool isguide = true; // it also opens while new users are guided
};

} // namespace ObjComponentConfig
