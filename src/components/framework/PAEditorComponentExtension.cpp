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
    if (trigger && whenLeft == WhenLeft::SwitchIconOff) {
        Callback<> switchOff{component, &TypedComponent::EnterClickTriggerExit};
        trigger->EnterClickTriggerExit.Remove(switchOff); // settings can come again
        trigger->EnterClickTriggerExit.Add(switchOff);
    }
    return trigger;
}
