#include "components/framework/PAEditorComponentExtension.h"

#include "components/framework/TriggerExtendComponent.h"

Ref<TriggerExtendComponent> PAEditorComponentExtension::InitTrigger(
    const Ref<TypedComponent>& component, ComponentClass kind, const Ref<SceneElement>& element,
    const Shared<BoxExtendSaveData>& box, const Shared<IconPositonSaveData>& icon, TriggerType type,
    WhenLeft whenLeft, float fadeTime, const char* iconName) {
    if (type == TriggerType::None || type == TriggerType::AtOnce)
        return {};
    auto trigger = TriggerExtendComponent::InitObject(
        kind, box, element, type, {component, &TypedComponent::ClickEventHandler}, icon, iconName,
        fadeTime);
    if (!trigger)
        return {};
    if (component->IsForWhoSits())
        trigger->GoOnForWhoSits(kind);
    auto hear = [](Listeners<>& event, const Callback<>& callback) {
        event.Remove(callback); // settings may be applied more than once
        event.Add(callback);
    };
    hear(trigger->offers, {component, &TypedComponent::Offer});
    if (whenLeft == WhenLeft::SwitchIconOff)
        hear(trigger->EnterClickTriggerExit, {component, &TypedComponent::EnterClickTriggerExit});
    return trigger;
}
