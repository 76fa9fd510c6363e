/*
 * Opens the instrument panel for one instrument in a room and puts the user's controls back when
 * it closes. Play picks the panel's row, sends the message that opens it and hands OnClosed to the
 * view. Stop does no cleanup itself: it asks the controller to close, and the view reports its end
 * through OnClosed.
 */
#include "games/singing/instruments/YueQiComponent.h"

#include "components/framework/TriggerExtendComponent.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "config/tables/CfgManager.h"
#include "games/singing/instruments/UIYueQiCtr.h"
#include "games/singing/instruments/YueQiView.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"

DESCRIBE(YueQiComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(YueQiSaveData, ComponentData, FIELDS(yueQi))
}

void YueQiComponent::Play() {
    const std::string instrument = ToText(data->yueQi + 1);
    const auto& rows = CfgManager::Instance().dic_vantor_yueqi_button;
    auto row =
        std::ranges::find_if(rows, [&](const auto& item) { return item.second->id == instrument; });
    if (row == rows.end())
        return OnClosed();
    // The view is read straight after this message, so it has to exist by the time the call
    // returns; otherwise the attempt ends in OnClosed.
    SendMessage(GameCustomEvent::OPEN_YUEQI_VIEW, std::string(row->second->button_id));
    auto view = UIYueQiCtr::GetInstance()->uIYueQiView;
    if (!view || !view->yueQiView)
        return OnClosed(); // it can be tried again
    // Set only once the view is there, so that Stop leaves a panel alone that this component did
    // not open.
    isOpen_ = true;
    view->yueQiView->SetAct({this, &YueQiComponent::OnClosed});
    if (IsUserSeated())
        m_TriggerExtendComponent->IconShow(cEnumType, false, 0);
    PlayerController::GetInstance()->LetGo(); // a thumb on the stick would end the play at once
    if (auto user = OwnPlayerSet())
        user->AddIPriorityLoad(this);
}

void YueQiComponent::Stop() {
    if (isOpen_)
        UIYueQiCtr::GetInstance()->OnCloseView();
}

bool YueQiComponent::IsUserSeated() const {
    auto player = OwnPlayer();
    return player && player->ThisNode().IsUnder(ThisNode());
}

// The icon is switched off again, unless that has happened already.
void YueQiComponent::OnClosed() {
    // Play also comes here when it gives up early, so each step has to work with nothing opened or
    // registered.
    isOpen_ = false;
    if (auto user = OwnPlayerSet())
        user->RemoveIPriorityLoad(this);
    if (!m_TriggerExtendComponent)
        return;
    auto icon = m_TriggerExtendComponent->ClickIconBoo;
    if (icon && icon->m_isclick)
        m_TriggerExtendComponent->ExecuteEvent(cEnumType);
    if (IsUserSeated())
        m_TriggerExtendComponent->IconShow(cEnumType, true, 0);
    else
        m_TriggerExtendComponent->OfferAgain();
}
