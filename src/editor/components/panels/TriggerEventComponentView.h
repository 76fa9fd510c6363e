// TriggerEventComponentView: the box around a thing in which people can use it.
#pragma once

#include "components/framework/BoxExtendSaveData.h"
#include "editor/components/DecComponentBase.h"

class UniversityModelData;
namespace engine {
class Button;
}

class TriggerEventComponentView final : public DecComponentBase {
    DESCRIBED(TriggerEventComponentView)

    void DataSet() override;
    void Exit() override;

protected:
    void Created() override;

private:
    Shared<ObjComponentConfig::BoxExtendSaveData> m_componentTrigger;
    Ref<UniversityModelData> boxTriggerExtend; // the box, seen

    Ref<engine::Button> m_BoxSelectButton; // from the template
};
