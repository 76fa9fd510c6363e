#include "games/cooking/CookingComponent.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(CookingComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(CookingSaveData, ComponentData, FIELDS(localposition))
}

bool CookingComponent::InitObject(const SavedComponent& saved) {
    return saved.record.As<Data>() && PAEditorComponentExtension::InitObject<CookingComponent>(
                                          ComponentClass::CookingSave, saved, TriggerType::Click,
                                          PAEditorComponentExtension::WhenLeft::SwitchIconOff);
}

void CookingComponent::Play() {
    m_isPlay = true;
    SendMessage(GameCustomEvent::OPEN_COOKING_VIEW,
                std::vector<Any>{Callback<>(this, &CookingComponent::OnClosed),
                                 selement()->ThisNode().PointToWorld(data->localposition)});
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
    if (icon && icon->m_isclick)
        m_TriggerExtendComponent->ExecuteEvent(cEnumType);
    m_TriggerExtendComponent->OfferAgain();
}
