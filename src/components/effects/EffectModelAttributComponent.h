// EffectModelAttributComponent: a thing that shows and hides itself.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"

namespace ObjComponentConfig {

class EffectModelAttributeSaveData final : public ComponentData {
    DESCRIBED(EffectModelAttributeSaveData)

    int triggleType = 0; // a TriggerType
    bool isloop = false; // kept, not used
};

} // namespace ObjComponentConfig

class EffectModelAttributComponent final
    : public ComponentUniBase<ObjComponentConfig::EffectModelAttributeSaveData> {
    DESCRIBED(EffectModelAttributComponent)

    static bool InitObject(const SavedComponent& saved);

    // Play and Stop differ only in the state they pass on; the component keeps no record of what
    // shows.
    void Play() override { Select(true); }
    void Stop() override { Select(false); }
    // Fixed, not read from the settings: a second trigger has to be able to hide the thing again.
    bool IsSwitch() const override { return true; }
    bool IsForWhoSits() const override { return true; }

private:
    // Showing twice is harmless to the parts but plays their particles again.
    void Select(bool state);
};
