// SingPersonActionSaveData: the saved settings of a seat; see SingPersonActionComponent.
#pragma once

#include "components/animation/UniversityActionData.h"
#include "components/framework/ComponentData.h"

namespace ObjComponentConfig {

class SingPersonActionSaveData final : public ComponentData {
    DESCRIBED(SingPersonActionSaveData)

    bool istweenCombine = false;
    bool isShareIcon = false; // one icon for all: it gives any free place
    Vector3 iconSharePosition, iconShareLoaclPosition;
    List<Shared<UniversityActionData>> BinderActionLists; // the others know them by their numbers
    Text iconPath;                                        // the address of a picture of its own
    Text iconName = "None";
    bool cameraImmediatelyUsed = false; // its camera moves meanwhile
    bool isExcuteGenerIcon = false; // taps the icon of its object when someone sits down or gets up
    int personLimits = 1;           // how many may be there
    bool isUsedWorldPosition = false;
    bool isNotRemoteSensing = false; // the stick doesn't get one up, only the button does
};

} // namespace ObjComponentConfig
