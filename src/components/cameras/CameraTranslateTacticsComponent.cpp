/*
 * Takes the main camera for a view that belongs to a thing, and gives it back. Play holds the
 * camera and adds a controller to its node, which does the moving; Stop undoes this in reverse.
 * The view can end from here, when the stick moves, or when another such view starts, and these
 * ways all lead through Stop. While the button for the usual view is offered, it can let go of the
 * camera without ending the view.
 */
#include "components/cameras/CameraTranslateTacticsComponent.h"

#include "components/cameras/CameraTranslateTacticsController.h"
#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/seats/SingPersonActionComponent.h"
#include "core/events/MessageTypes.h"
#include "engine/draw/Camera.h"
#include "player/CameraController.h"
#include "player/HeldCamera.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"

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
bool CameraTranslateTacticsComponent::InitObject(const SavedComponent& saved) {
    using Extension = PAEditorComponentExtension;
    // The box and the icon are required even if a seat starts the view, and the record has to be
    // of this component's own data type.
    if (!saved.box || !saved.icon || !saved.record.As<Data>())
        return false;
    auto seat = saved.element->Get<SingPersonActionComponent>();
    // Here only the element and the record are passed on, without the box and the icon.
    if (seat && seat->data->cameraImmediatelyUsed)
        return Extension::InitObject<CameraTranslateTacticsComponent>(Kind, saved.element,
                                                                      saved.record);
    return Extension::InitObject<CameraTranslateTacticsComponent>(Kind, saved);
}

void CameraTranslateTacticsComponent::Play() {
    auto camera = CameraController::GetInstance()->GetCamera();
    if (!camera)
        return;
    // Playing again starts afresh: the old controller and the old hold go before new ones are
    // made.
    Stop();
    if (auto avatar = OwnPlayerSet(); avatar && !avatar->seat) {
        PlayerController::GetInstance()->PutGunAway();
        // A resting thumb doesn't end the view; only setting out does.
        Watcher::Dispatch(M::movehandleholdup);
    }
    using Controller = CameraTranslateTacticsController;
    // End leads to the Stop of the other component, which removes its controller and lets go of
    // the camera. That has to happen before this one takes hold.
    for (const auto& other : camera->ThisNode().GetAll<Controller>())
        other->End(); // only one can have the camera
    m_isPlay = true;
    camera_ = std::make_shared<HeldCamera>();
    camera_->Hold();
    translateTacticsController = camera->ThisNode().Add<Controller>();
    translateTacticsController->StartInit(this);
    if (data->isAllowTurnCamera) {
        Watcher::Dispatch(M::cameraRefershUiGameShow, true);
        Watcher::On(M::cameraRefershUiClick,
                    {this, &CameraTranslateTacticsComponent::CameraRefershUiClick});
    }
}

void CameraTranslateTacticsComponent::Stop() {
    // Several paths may call Stop for the same view, also when the thing is destroyed. Clearing
    // the flag here makes the second call do nothing.
    if (!std::exchange(m_isPlay, false))
        return;
    // The controller goes first, so that it no longer moves the camera when the hold is released
    // below.
    Destroy(std::exchange(translateTacticsController, nullptr));
    if (data->isAllowTurnCamera) {
        Watcher::Dispatch(M::cameraRefershUiGameShow, false);
        Watcher::Off(M::cameraRefershUiClick,
                     {this, &CameraTranslateTacticsComponent::CameraRefershUiClick});
    }
    camera_.reset();
}

bool CameraTranslateTacticsComponent::HasCamera() const { return camera_ && camera_->HasIt(); }

void CameraTranslateTacticsComponent::RemoveIconClick() {
    // The trigger is told that the use is over before the view itself is taken down.
    if (m_TriggerExtendComponent)
        m_TriggerExtendComponent->ExecuteEvent(Kind, false);
    Stop();
}

void CameraTranslateTacticsComponent::CameraRefershUiClick(const bool& isFree) {
    // While the hold is given up, HasCamera is false and the controller leaves the camera alone.
    // The hold exists whenever this is called, because listening starts after it is made and ends
    // before it is reset.
    camera_->HoldIf(!isFree);
}
