#include "player/PlayerController.h"

#include "engine/animation/Animator.h"
#include "engine/physics/CharacterController.h"
#include "engine/sound/SoundSource.h"
#include "player/PlayerCamera.h"

DESCRIBE(PlayerController, Singleton<PlayerController>, FIELDS(_role))

void PlayerController::CreateRole(const Callback<>&, const Ref<Node>&) { NotYetBuilt(); }
void PlayerController::HidePlayer() { NotYetBuilt(); }
void PlayerController::SetRolePosition(const Ref<Node>&) { NotYetBuilt(); }
void PlayerController::SetRolePosition(Vector3) { NotYetBuilt(); }
void PlayerController::SetRoleEuler(Vector3) { NotYetBuilt(); }
void PlayerController::SetRoleRandomBornPosition(Vector3) { NotYetBuilt(); }
Vector3 PlayerController::GetRolePosition() const {
    NotYetBuilt();
    return {};
}
void PlayerController::EnableCharacterController(bool) { NotYetBuilt(); }
float PlayerController::GetCustomRoleOffsetHigh() const { return NotYetBuilt(); }
void PlayerController::SetInput(float, float) { NotYetBuilt(); }
void PlayerController::Jump() { NotYetBuilt(); }
void PlayerController::Dance() { NotYetBuilt(); }
void PlayerController::Stand() { NotYetBuilt(); }
void PlayerController::Swing(bool, bool) { NotYetBuilt(); }
void PlayerController::SwimUpDown(float) { NotYetBuilt(); }
void PlayerController::MoveToTarGet(Vector3, const Callback<>&) { NotYetBuilt(); }
void PlayerController::StopMoveToTarGet() { NotYetBuilt(); }
void PlayerController::SetInteration() { NotYetBuilt(); }
void PlayerController::SetAnidefType(int) { NotYetBuilt(); }
void PlayerController::PlayerReserved(const Shared<engine::Clip>&, bool) { NotYetBuilt(); }
void PlayerController::PlayerReserved(const std::string&, int) { NotYetBuilt(); }
void PlayerController::PlayerRoload() { NotYetBuilt(); }
void PlayerController::CameraNearPlayer(Vector3) { NotYetBuilt(); }
