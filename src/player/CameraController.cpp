#include "player/CameraController.h"

#include "engine/draw/Camera.h"
#include "engine/templates/Template.h"
#include "player/PlayerCamera.h"
#include "scene/quality/QualityManager.h"

DESCRIBE(CameraController, Singleton<CameraController>)

void CameraController::Init() {
    if (playerCamera)
        return;
    auto rig = engine::BuildTemplate("scene/CameraControl");
    rig->Persist();
    playerCamera = rig->Get<PlayerCamera>();
    playerSet = rig->FindDeep("playerset");
    QualityManager::Instance()->Apply(*playerCamera->GetCamera());
}

Ref<engine::Camera> CameraController::GetCamera() {
    return playerCamera ? playerCamera->GetCamera() : engine::Camera::Main();
}
void CameraController::SetCharactor(const Ref<Node>& followed) {
    if (playerCamera)
        playerCamera->SetCharactor(followed, 0);
}
void CameraController::SwitchPlayerSet(bool isShow) {
    if (playerSet)
        playerSet->SetActive(isShow);
}
void CameraController::SwitchPlayerSetChild(bool isshow) {
    if (playerSet)
        for (Node* child : playerSet->Children())
            child->SetActive(isshow);
}
