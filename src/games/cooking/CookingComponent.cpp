/*
 * Opens the recipes from a cooker and follows whether they are open. Play sends the opening along
 * with a callback, and that callback leads to OnClosed, which makes the cooker ready for the next
 * tap. Walking away asks for the page to be closed.
 */
#include "games/cooking/CookingComponent.h"

#include "components/framework/SceneElement.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "games/cooking/UICiookingCtr.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(CookingComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(CookingSaveData, ComponentData, FIELDS(localposition))
}

void CookingComponent::Play() {
    m_isPlay = true;
    // The steam's place is stored relative to the element, so it is converted for wherever the
    // cooker stands now.
    SendMessage(
        GameCustomEvent::OPEN_COOKING_VIEW,
        UICiookingCtr::Opening{.closed = {this, &CookingComponent::OnClosed},
                               .steam = selement()->ThisNode().PointToWorld(data->localposition)});
}

// Nobody cooks from the other end of the room.
void CookingComponent::EnterClickTriggerExit() {
    TypedComponent::EnterClickTriggerExit();
    if (m_isPlay)
        SendMessage(GameCustomEvent::CLOSE_COOKING_VIEW);
}

// The icon is switched off again, unless that has happened already.
void CookingComponent::OnClosed() {
    m_isPlay = false;
    if (!m_TriggerExtendComponent)
        return;
    auto icon = m_TriggerExtendComponent->ClickIconBoo;
    // The event works as a switch, so it is run only while the icon still counts as clicked;
    // otherwise it would turn it on again.
    if (icon && icon->m_isclick)
        m_TriggerExtendComponent->ExecuteEvent(cEnumType);
    m_TriggerExtendComponent->OfferAgain();
}
