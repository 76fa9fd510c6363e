/*
 * Carries out the two kinds of pet actions on top of the base class. For touching, the camera
 * moves in front of the avatar, both clips start once the pet is in place, and a finger then moves
 * the hands. For walking about, the pet either follows by its tree or is carried, and the arms and
 * the following that were switched on for it are switched off at its end.
 */
#include "inventory/pets/MasterInteractiveActions.h"

#include "engine/draw/Camera.h"
#include "inventory/pets/PetArms.h"
#include "inventory/pets/PetController.h"
#include "inventory/pets/PetMasterAniController.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "ui/mvc/LandScapeChange.h"

DESCRIBE(TouchMasterInteractiveAction, BaseMasterInterAction)
DESCRIBE(FollowMasterInteractiveAction, BaseMasterInterAction)

// -- From near ----------------------------------------------------------------------------------------------------------

void TouchMasterInteractiveAction::OnStart() {
    // This may turn the avatar round, and the places in the action's data are seen from the
    // avatar, so it comes first.
    LookCloser();
    BaseMasterInterAction::OnStart();
}

// They are beside the page, or above it.
void TouchMasterInteractiveAction::LookCloser() {
    constexpr float Above = 1.5f, Lasts = 0.3f, Nearest = 1.4f;
    const float away = *LandScapeChange::isLandscape ? 3 : 3.7f; // with the whole head
    auto camera = CameraController::GetInstance()->GetCamera();
    if (!camera)
        return;
    Node& avatar = Master()->ThisNode();
    auto room = [&](Vector3 way) {
        return PlayerController::FreeWay(avatar.Position(), way * away).Length();
    };
    // Once turned, the avatar has a new Forward, so the room is measured again below. With 0.5
    // free ahead and 3 behind it turns, and the eye then stands 3 away.
    if (room(avatar.Forward()) < room(-avatar.Forward())) // it faces a wall
        avatar.SetAngles(avatar.Angles() + Vector3(0, 180, 0));
    Vector3 eye = avatar.Position() + Vector3::Up * Above +
                  avatar.Forward() * std::max(room(avatar.Forward()), Nearest);
    Vector3 target = avatar.Position() + (*LandScapeChange::isLandscape
                                              ? Vector3::Up * 0.8f - avatar.Right() * 0.6f
                                              : Vector3::Up * 0.3f);
    Ref<Node> node = &camera->ThisNode();
    engine::MoveTo(node, eye, Lasts);
    engine::TurnTo(node, Quaternion::LookAlong(target - eye), Lasts);
}

void TouchMasterInteractiveAction::OnStartFollow() {
    BaseMasterInterAction::OnStartFollow();
    TakeControl(Walking::EndsIt);
    mPMAC->SetActive(true);
    mPet->PlayAni(mData->doingAniName);
    PlayMaster(mData->masterDoingAni);
}

void TouchMasterInteractiveAction::RotateMaster(float x) {
    if (mData->id == PetActionData::Stroke || State() != EnumPetMasterState::Doing)
        return;
    bool isNear = mData->id == PetActionData::Cuddle; // then the hands come back to the body
    const float limit = isNear ? 1 : 1.5f, bend = isNear ? 0.6f : 0;
    // The camera faces the avatar, so a finger going right moves the hands to the avatar's left.
    // In a cuddle, 100 pixels from the middle give a side of -0.2 and a depth of -0.6 * 0.04 =
    // -0.024.
    float side = std::clamp(curRotValue - 0.002f * x, -limit, limit), depth = -bend * side * side;
    Node& avatar = Master()->ThisNode();
    // The targets move by the difference only, so the two values kept below must stay in step with
    // them.
    mPMAC->MoveHandTargets(avatar.Right() * (side - curRotValue) +
                           avatar.Forward() * (depth - curDepthValue));
    curRotValue = side;
    curDepthValue = depth;
}

// -- Walking about ------------------------------------------------------------------------------------------------------

void FollowMasterInteractiveAction::OnStartFollow() {
    auto player = Master();
    // HoldInArms says true only when it has changed the graph, so an avatar that already has its
    // arms like this isn't sent to idle again.
    if (mData->id == PetActionData::Carry && player && HoldInArms(*player, true))
        player->SwitchState(animatorStateId::idle, Player::Softly);
    mPet->SetFollow(mData->id == PetActionData::Along);
    BaseMasterInterAction::OnStartFollow();
    mPet->PlayAni(mData->doingAniName);
}

void FollowMasterInteractiveAction::OnEndFollow() {
    auto player = Master();
    if (mData->id == PetActionData::Carry && player)
        HoldInArms(*player, false);
    if (mPet)
        mPet->SetFollow(false);
}
