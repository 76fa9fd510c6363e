#include "hub/boxes/EyelessBoxBinderComponent.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/TriggerExtendComponent.h"
#include "hub/activities/MainHomeActivityCenterView.h"
#include "hub/activities/MainHomeActivitySub.h"

DESCRIBE(EyelessBoxBinderComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(EyelessBoxSaveData, ComponentData, FIELDS(activity_id, activity_type, activity_sub_type))
}

bool EyelessBoxBinderComponent::InitObject(
    const Ref<SceneElement>& element, const Shared<ObjComponentConfig::BoxExtendSaveData>& box,
    const Shared<ObjComponentConfig::IconPositonSaveData>& icon,
    const Shared<ObjComponentConfig::ComponentData>& record) {
    return box && record.As<Data>() &&
           PAEditorComponentExtension::InitObject<EyelessBoxBinderComponent>(
               ComponentClass::EyelessBoxSave, element, box, icon, record, TriggerType::Click);
}

void EyelessBoxBinderComponent::Play() {
    TypedComponent::Play();
    if (m_TriggerExtendComponent) { // the next tap opens it too
        m_TriggerExtendComponent->ExecuteEvent(ComponentClass::EyelessBoxSave, false);
        m_TriggerExtendComponent->OfferAgain();
    }
    auto activity = Create<MainHomeActivitySub>();
    activity->activity_id = data->activity_id;
    activity->activity_type = data->activity_type;
    activity->activity_sub_type = data->activity_sub_type;
    MainHomeActivityCenterMono::ChangeActivityPage(activity);
}
