#include "components/CLoadComponent.h"

#include "components/framework/TriggerExtendComponent.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "core/events/MessageTypes.h"
#include "scene/RefreshSceneController.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/CustomUtils.h"

DESCRIBE(CLoadComponent, Singleton<CLoadComponent>)

void CLoadComponent::Created() {
    Singleton::Created();
    Listen(true);
}
void CLoadComponent::Destroyed() {
    Listen(false);
    Singleton::Destroyed();
}

void CLoadComponent::Listen(bool on) {
    auto change = [&](const auto& event, auto method) {
        if (on)
            Watcher::On(event, {this, method});
        else
            Watcher::Off(event, {this, method});
    };
    change(MessageTypes::RoomJoinOK, &CLoadComponent::OnRoomJoined);
    change(MessageTypes::ComponentInteractionState, &CLoadComponent::OnInteraction);
    change(MessageTypes::TriggerICONCLOSE, &CLoadComponent::HideIcons);
    change(RefreshSceneController::Refreshscene_scenechange, &CLoadComponent::EndScene);
}

std::string CLoadComponent::InteractionContent() const {
    switch (currentInteractionStateEnum) {
    case UseInteractionState::Vehicle: return "使用载具";
    case UseInteractionState::SingleAction:
    case UseInteractionState::DoubleAction: return "动作交互中";
    case UseInteractionState::Fishing: return "正在钓鱼";
    case UseInteractionState::Basket: return "正在打篮球";
    case UseInteractionState::RideTake: return "正在骑行";
    default: return "";
    }
}

void CLoadComponent::OnInteraction(bool busy, UseInteractionState state) {
    for (const auto& buttons :
         {MessageTypes::Showrecordbtn, MessageTypes::Showyushebtn, MessageTypes::showXuanZhuanbtn})
        Watcher::Dispatch(buttons, !busy);
    CustomUtils::UIBagShow(!busy);
    *TriggerExtendComponent::isInteractionState = busy;
    currentInteractionStateEnum = state;
}

void CLoadComponent::HideIcons() {
    for (const auto& icon : *TriggerExtendComponent::screenUIIconSet2s)
        if (icon)
            icon->ThisNode().SetActive(false);
}

void CLoadComponent::EndScene() {
    *TriggerExtendComponent::isInteractionState = false;
    TriggerExtendComponent::screenUIIconSet2s->clear();
    currentInteractionStateEnum = UseInteractionState::None;
    isroomJionNet = false;
    using brask::events::GameCustomEvent;
    auto bus = brask::uikit::Emvc::Inst()->EventBus();
    bus->Broadcast(GameCustomEvent::UniversalMatchView_Close);
    bus->Broadcast(GameCustomEvent::DanmuView_Close);
}
