/*
 * Sends a chosen name through the Watcher, prefixed by EventOf, when its trigger fires; InitObject
 * sets up how it is triggered, and Play does the sending.
 */
#include "components/rules/EventHandleComponent.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "core/events/Watcher.h"
#include "games/scripted/MakeUpTestBtn.h"

DESCRIBE(EventHandleComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(EventHandleSaveData, ComponentData, FIELDS(eventName, triggerid))
}

bool EventHandleComponent::InitObject(const SavedComponent& saved) {
    using Extension = PAEditorComponentExtension;
    auto settings = saved.record.As<Data>();
    if (!saved.box || !saved.icon || !settings)
        return false;
    auto type = TriggerType(settings->triggerid);
    return Extension::InitObject<EventHandleComponent>(
        ComponentClass::EventHandleSave, saved,
        {.type = type, .goesOff = type == TriggerType::Click});
}

void EventHandleComponent::Play() {
    m_isPlay = true;
    EnterClickTriggerExit(); // the next tap counts, too
    // An empty name sends nothing. "MakeUp" goes out as "room MakeUp" and also starts the built-in
    // game below.
    if (!data->eventName.empty())
        Watcher::Dispatch(EventOf(data->eventName));
    if (data->eventName == Text("MakeUp"))
        MakeUpTestBtn::StartMakeUpGame();
}
