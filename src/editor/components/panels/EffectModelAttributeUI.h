// EffectModelAttributeUI: what makes a thing show itself: a tap, somebody who comes near, or nothing.
#pragma once

#include "components/effects/EffectModelAttributComponent.h"
#include "editor/components/FlodUiBase.h"

namespace engine {
class Toggle;
}

class EffectModelAttributeUI final
    : public FlodUiBase<ObjComponentConfig::EffectModelAttributeSaveData> {
    DESCRIBED(EffectModelAttributeUI)
    void DataSet() override;

protected:
    void Created() override;
    std::vector<ComponentClass> Relations() const override {
        return {ComponentClass::BoxExtendSave, ComponentClass::IconPositonSave};
    }

private:
    // From the template.
    Ref<engine::Toggle> m_triggerclick_toggleGroup, m_triggerdis_toggleGroup,
        m_triggerAuto_toggleGroup;
};
