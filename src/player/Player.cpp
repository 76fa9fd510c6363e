#include "player/Player.h"

#include "engine/animation/Animator.h"
#include "engine/physics/CharacterController.h"
#include "engine/sound/SoundSource.h"

DESCRIBE(Player, RoleBase)

void Player::SetInput(float, float, bool) { NotYetBuilt(); }
void Player::SetInputNoAction(float, float, bool) { NotYetBuilt(); }
void Player::StopMove() { NotYetBuilt(); }
void Player::StopMoveNoAciton() { NotYetBuilt(); }
void Player::Jump() { NotYetBuilt(); }
void Player::JumpNoAction() { NotYetBuilt(); }
void Player::JumpByForce(Vector3) { NotYetBuilt(); }
void Player::AutoMove(Vector3, const Callback<>&) { NotYetBuilt(); }
void Player::StopAutoMove() { NotYetBuilt(); }
void Player::AddSpeed(float) { NotYetBuilt(); }
void Player::SetPlayerRot(bool) { NotYetBuilt(); }
void Player::SetEnableCharacterController(bool) { NotYetBuilt(); }
void Player::SwimUpDown(bool) { NotYetBuilt(); }

void Player::AddForce(Vector3) { NotYetBuilt(); }
void Player::SetContinueForce(Vector3) { NotYetBuilt(); }
void Player::ClearAllForce() { NotYetBuilt(); }

void Player::Dance() { NotYetBuilt(); }
void Player::Stand(float, bool) { NotYetBuilt(); }
void Player::ToStandAni() { NotYetBuilt(); }
void Player::PlayReserved(const Shared<engine::Clip>&, bool) { NotYetBuilt(); }
void Player::PlayReservedLoop(const Shared<engine::Clip>&, bool) { NotYetBuilt(); }
void Player::ActionCom() { NotYetBuilt(); }
void Player::RegistState() { NotYetBuilt(); }
void Player::ToMoveAni(bool) { NotYetBuilt(); }
void Player::ToBagToolAni(bool) { NotYetBuilt(); }
void Player::BagToolIdle() { NotYetBuilt(); }
void Player::TriggerGameComponent() { NotYetBuilt(); }
void Player::SetDefAni(int) { NotYetBuilt(); }
