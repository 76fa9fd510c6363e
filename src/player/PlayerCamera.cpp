#include "player/PlayerCamera.h"

#include "engine/draw/Camera.h"

DESCRIBE(PlayerCamera, Behaviour)

void PlayerCamera::SetCharactor(const Ref<Node>&, int) { NotYetBuilt(); }
Ref<engine::Camera> PlayerCamera::GetCamera() const { return NotYetBuilt(); }
Ref<Node> PlayerCamera::GetCameraTran() const { return NotYetBuilt(); }
Ref<Node> PlayerCamera::GetLookNode() const { return NotYetBuilt(); }
void PlayerCamera::UpdataCameraPos() { NotYetBuilt(); }
void PlayerCamera::ReversalRotate() { NotYetBuilt(); }
void PlayerCamera::SetCameraRotate(float, float) { NotYetBuilt(); }
void PlayerCamera::SetStartRotate() { NotYetBuilt(); }
void PlayerCamera::LimitMinCameraFieldView(bool) { NotYetBuilt(); }
void PlayerCamera::SetPhotoCameraField(bool) { NotYetBuilt(); }
void PlayerCamera::CameraSuoFang(bool) { NotYetBuilt(); }
Vector3 PlayerCamera::MOffset() const {
    NotYetBuilt();
    return {};
}
