#include "player/CameraController.h"

#include "engine/draw/Camera.h"
#include "player/PlayerCamera.h"

DESCRIBE(CameraController, Singleton<CameraController>)

void CameraController::Init() { NotYetBuilt(); }
Ref<engine::Camera> CameraController::GetCamera() { return engine::Camera::Main(); }
void CameraController::SetCharactor(const Ref<Node>&) { NotYetBuilt(); }
void CameraController::SwitchPlayerSet(bool) { NotYetBuilt(); }
void CameraController::SwitchPlayerSetChild(bool) { NotYetBuilt(); }
