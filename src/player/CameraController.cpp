#include "player/CameraController.h"

#include "engine/draw/Camera.h"

DESCRIBE(CameraController, Singleton<CameraController>)

void CameraController::Init() { NotYetBuilt(); }
Ref<engine::Camera> CameraController::GetCamera() { return engine::Camera::Main(); }
