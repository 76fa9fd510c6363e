// CookingComponent: a cooker in a room. A tap on its icon opens the user's recipes.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"

namespace ObjComponentConfig {

class CookingSaveData final : public ComponentData {
    DESCRIBED(CookingSaveData)

    Vector3 localposition; // where it steams
};

} // namespace ObjComponentConfig

class CookingComponent final : public ComponentUniBase<ObjComponentConfig::CookingSaveData> {
    DESCRIBED(CookingComponent)

    void Play() override;
    void EnterClickTriggerExit() override;

private:
    void OnClosed();
};
