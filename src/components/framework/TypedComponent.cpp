/*
 * Turns the state that box or icon sends into Play() or Stop(), unless m_isPushSync is set.
 */
#include "components/framework/TypedComponent.h"

#include "components/framework/TriggerExtendComponent.h"

void TypedComponent::ClickEventHandler(bool on) {
    if (m_isPushSync)
        return;
    if (on)
        Play();
    else
        Stop();
    if (IsSwitch() && m_TriggerExtendComponent) // the tap has taken the icon away
        m_TriggerExtendComponent->OfferAgain();
}

// Sets the icon back for the next tap without calling Stop().
void TypedComponent::EnterClickTriggerExit() {
    if (m_TriggerExtendComponent)
        m_TriggerExtendComponent->ExecuteEvent(cEnumType, false);
}
