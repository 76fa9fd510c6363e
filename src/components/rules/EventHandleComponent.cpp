#include "components/rules/EventHandleComponent.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "core/events/Watcher.h"
#include "games/framework/MakeUpTestBtn.h"

DESCRIBE(EventHandleComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(EventHandleSaveData, ComponentData, FIELDS(eventName, triggerid))
}

bool EventHandleComponent::InitObject(const Ref<SceneElement>& element,
                                      const Shared<ObjComponentConfig::BoxExtendSaveData>& box,
                                      const Shared<ObjComponentConfig::IconPositonSaveData>& icon,
                                      const Shared<ObjComponentConfig::ComponentData>& record) {
    using Extension = PAEditorComponentExtension;
    auto settings = record.As<Data>();
    if (!box || !icon || !settings)
        return false;
    auto type = TriggerType(settings->triggerid);
    return Extension::InitObject<EventHandleComponent>(
        ComponentClass::EventHandleSave, element, box, icon, record, type,
        type == TriggerType::Click ? Extension::WhenLeft::SwitchIconOff
                                   : Extension::WhenLeft::Nothing);
}

void EventHandleComponent::Play() {
    m_isPlay = true;
    if (!data->eventName.empty())
        Watcher::Dispatch(std::string(data->eventName));
    if (data->eventName == Text("MakeUp"))
        MakeUpTestBtn::StartMakeUpGame();
}
