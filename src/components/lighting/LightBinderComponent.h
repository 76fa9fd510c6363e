// LightBinderComponent: a lamp that people switch on and off.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"

namespace ObjComponentConfig {

class LightBinderSaveData final : public ComponentData {
    DESCRIBED(LightBinderSaveData)

    int type = 0; // 0: a spot, else it shines all round
    float range = 1;
    Colour color = Colour::White;
    Vector3 LocalPosition, LocalRotate; // kept for the editor
};

} // namespace ObjComponentConfig

class LightBinderComponent final
    : public ComponentUniBase<ObjComponentConfig::LightBinderSaveData> {
    DESCRIBED(LightBinderComponent)

    void Play() override;
    void Stop() override;
    bool IsSwitch() const override { return true; }
};
