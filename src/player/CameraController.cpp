/*
 * Owns the camera rig and passes requests on to it. Init has to run first: until then there is no
 * playerCamera or playerSet, the setters do nothing, and GetCamera falls back to the main camera.
 */
#include "player/CameraController.h"

#include "engine/draw/Camera.h"
#include "engine/templates/Template.h"
#include "player/PlayerCamera.h"
#include "scene/quality/QualityManager.h"
#include "util/ConstantUtils.h"

DESCRIBE(CameraController, Singleton<CameraController>)

void CameraController::Init() {
    if (playerCamera)
        return;
    auto rig = engine::BuildTemplate("scene/CameraControl");
    rig->Persist();
    playerCamera = rig->Get<PlayerCamera>();
    playerSet = rig->FindDeep("playerset");
    // The quality settings are applied to the new camera here, as it is made.
    QualityManager::Instance()->Apply(*playerCamera->GetCamera());
}

Ref<engine::Camera> CameraController::GetCamera() {
    return playerCamera ? playerCamera->GetCamera() : engine::Camera::Main();
}

Vector3 CameraController::CalWorldPositionToLocalRect(const NodeOf& rect, Vector3 worldPoint) {
    if (!rect)
        return {};
    // ConstantUtils gives a place relative to `rect`; this turns it back into a world position,
    // which is what SetPosition() takes.
    return rect->PointToWorld(
        ConstantUtils::CalWorldPositionToLocalRect(rect, worldPoint, GetCamera()));
}

Vector3 CameraController::CalLocalRectToWorldPositon(Vector3 uiPoint) {
    auto camera = GetCamera();
    return camera ? camera->ScreenToWorld({uiPoint.x, uiPoint.y, 1}) : Vector3();
}

void CameraController::SetCharactor(const Ref<Node>& followed) {
    // A call before Init isn't remembered, so it has to be repeated afterwards.
    if (playerCamera)
        playerCamera->SetCharactor(followed, 0);
}
void CameraController::SwitchPlayerSet(bool isShow) {
    if (playerSet)
        playerSet->SetActive(isShow);
}
// Switches the children one by one and leaves playerSet's own state as it is.
void CameraController::SwitchPlayerSetChild(bool isshow) {
    if (playerSet)
        for (Node* child : playerSet->Children())
            child->SetActive(isshow);
}
