#include "components/cameras/CameraTranslateTacticsComponent.h"

#include "components/cameras/CameraTranslateTacticsController.h"
#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/TriggerExtendComponent.h"
#include "core/events/MessageTypes.h"
#include "engine/draw/Camera.h"
#include "games/singing/SingPersonActionComponent.h"
#include "player/CameraController.h"

DESCRIBE(CameraTranslateTacticsComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(CameraTranslateTacticsSaveData, ComponentData,
         FIELDS(tacticsMode, moveFollowLerp, offsetPositoin, offsetrotate, isAutoReturnability,
                returnabilityDelayTime, returnabilitySpeed, isCameraFiltration,
                cameraFiltrationTime, cameraTurnDelayTime, cameraTurnSpeed, isAllowTurnCamera))
}

using M = MessageTypes;
constexpr auto Kind = ComponentClass::CameraTranslateTacticsSave;

// A seat may start it by itself.
bool CameraTranslateTacticsComponent::InitObject(
    const Ref<SceneElement>& element, const Shared<ObjComponentConfig::BoxExtendSaveData>& box,
    const Shared<ObjComponentConfig::IconPositonSaveData>& icon,
    const Shared<ObjComponentConfig::ComponentData>& record) {
    using Extension = PAEditorComponentExtension;
    if (!box || !icon || !record.As<Data>())
        return false;
    auto seat = element->Get<SingPersonActionComponent>();
    if (seat && seat->data->cameraImmediatelyUsed)
        return Extension::InitObject<CameraTranslateTacticsComponent>(Kind, element, record);
    return Extension::InitObject<CameraTranslateTacticsComponent>(Kind, element, box, icon, record,
                                                                  TriggerType::Click);
}

void CameraTranslateTacticsComponent::Play() {
    auto camera = CameraController::GetInstance()->GetCamera();
    if (!camera)
        return;
    Stop();
    m_isPlay = true;
    Watcher::Dispatch(M::camerastophandle, true);
    translateTacticsController = camera->ThisNode().Add<CameraTranslateTacticsController>();
    translateTacticsController->StartInit(this);
    if (data->isAllowTurnCamera) {
        Watcher::Dispatch(M::cameraRefershUiGameShow, true);
        Watcher::On(M::cameraRefershUiClick,
                    {this, &CameraTranslateTacticsComponent::CameraRefershUiClick});
    }
}

void CameraTranslateTacticsComponent::Stop() {
    if (!std::exchange(m_isPlay, false))
        return;
    Destroy(std::exchange(translateTacticsController, nullptr));
    if (data->isAllowTurnCamera) {
        Watcher::Dispatch(M::cameraRefershUiGameShow, false);
        Watcher::Off(M::cameraRefershUiClick,
                     {this, &CameraTranslateTacticsComponent::CameraRefershUiClick});
    }
    Watcher::Dispatch(M::camerastophandle, false);
}

void CameraTranslateTacticsComponent::RemoveIconClick() {
    if (m_TriggerExtendComponent)
        m_TriggerExtendComponent->ExecuteEvent(Kind, false);
    Stop();
}

void CameraTranslateTacticsComponent::CameraRefershUiClick(const bool& isFree) {
    if (translateTacticsController)
        translateTacticsController->isChangede = !isFree;
    Watcher::Dispatch(M::camerastophandle, !isFree);
}
