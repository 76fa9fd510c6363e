/*
 * Builds the trigger through which the user reaches a typed component and connects the two.
 * InitObject in the header calls it before the component's Init, which is given the trigger or an
 * empty Ref.
 */
#include "components/framework/PAEditorComponentExtension.h"

#include "components/framework/TriggerExtendComponent.h"

Ref<TriggerExtendComponent> PAEditorComponentExtension::InitTrigger(
    const Ref<TypedComponent>& component, ComponentClass kind, const SavedComponent& saved,
    const ComponentOffer& offer) {
    // Neither type needs a trigger: for AtOnce, InitObject calls Play itself once the component
    // has its settings.
    if (offer.type == TriggerType::None || offer.type == TriggerType::AtOnce)
        return {};
    auto trigger = TriggerExtendComponent::InitObject(
        kind, saved.box, saved.element, offer.type, {component, &TypedComponent::ClickEventHandler},
        saved.icon, offer.icon, offer.fadeTime);
    if (!trigger)
        return {};
    if (component->IsForWhoSits())
        trigger->GoOnForWhoSits(kind);
    auto hear = [](Listeners<>& event, const Callback<>& callback) {
        event.Remove(callback); // settings may be applied more than once
        event.Add(callback);
    };
    hear(trigger->offers, {component, &TypedComponent::Offer});
    if (offer.goesOff)
        hear(trigger->EnterClickTriggerExit, {component, &TypedComponent::EnterClickTriggerExit});
    return trigger;
}
