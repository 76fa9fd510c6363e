// SingPersonActionComponent: a seat or another place where one person does something.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"

namespace ObjComponentConfig {

// Not on the list of classes before it is whole, since saving would lose the rest.
class SingPersonActionSaveData final : public ComponentData {
    DESCRIBED(SingPersonActionSaveData)

    bool isExcuteGenerIcon = false; // taps the icon of its object when someone sits down or gets up
};

} // namespace ObjComponentConfig

class SingPersonActionComponent final
    : public ComponentUniBase<ObjComponentConfig::SingPersonActionSaveData> {
    DESCRIBED(SingPersonActionComponent)
};
