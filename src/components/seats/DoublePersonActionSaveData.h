// DoublePersonActionSaveData: the saved settings of a seat for two; see DoublePersonActionComponent.
#pragma once

#include "components/animation/UniversityActionData.h"
#include "components/framework/ComponentData.h"

namespace ObjComponentConfig {

class DoublePersonActionSaveData final : public ComponentData {
    DESCRIBED(DoublePersonActionSaveData)

    Shared<UniversityActionData> FirstAction;  // of the first one, alone
    Shared<UniversityActionData> SecondAction; // of the second
    Shared<UniversityActionData> ThirdAction;  // of the first, together with the second
    Text iconPath;                             // the address of a picture of its own
    Text iconName = "None";
};

} // namespace ObjComponentConfig
