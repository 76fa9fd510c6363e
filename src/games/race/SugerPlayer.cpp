/*
 * Builds the racer's body and its helpers, brings it back to a plain standing state, and describes
 * its looks to others and to the recorder. Created switches the character controller off in favour
 * of a capsule with a rigid body, and ties the limp body's ground callback and the course's events
 * to this class. Normal is the shared way back to State::Free: it undoes what sliding, flying,
 * dying or hanging limp has changed. Each sync record also goes to the recorder, whose data can
 * then drive a robot.
 */
#include "games/race/SugerPlayer.h"

#include "core/events/Watcher.h"
#include "engine/animation/Animator.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Assets.h"
#include "games/race/SugarEffectCtr.h"
#include "games/race/SugarGameEvent.h"
#include "games/race/SugarInputModule.h"
#include "games/race/SugarRBModule.h"
#include "games/race/flow/SugarGame.h"
#include "games/race/flow/SugarGameData.h"
#include "games/race/robots/RobotPlayRecordManager.h"
#include "games/race/robots/SugarPlayerRecordModule.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"

DESCRIBE(SugerPlayer, Player)

using engine::CapsuleCollider, engine::RigidBody;

// It sticks to no wall; what it stands on is felt by FeelGround.
static Shared<engine::PhysicMaterial> Smooth() {
    auto material = Create<engine::PhysicMaterial>();
    material->dynamicFriction = material->staticFriction = 0;
    // The lower friction of the two touching surfaces counts, so the zero here wins whatever the
    // other one has.
    material->frictionCombine = engine::Combine::Minimum;
    return material;
}

void SugerPlayer::Created() {
    Player::Created();
    if (_CharacterController)
        _CharacterController->SetEnabled(false);
    _CharacterController = nullptr; // so that nobody switches it on again

    baseCollider = ThisNode().Add<CapsuleCollider>();
    // Half of the height 1.5 is 0.75, so the capsule ends at the node's origin: Rigid->Position()
    // is where the feet are, and FeelGround counts on that.
    baseCollider->SetCentre({0, 0.75f, 0});
    baseCollider->SetSize(0.2f, 1.5f);
    baseCollider->SetMaterial(Smooth());
    Rigid = ThisNode().GetOrAdd<RigidBody>();
    Rigid->freezes = RigidBody::FreezeTurns;
    Rigid->interpolates = true;

    inputModule = ThisNode().GetOrAdd<SugarInputModule>();
    rbModule = ThisNode().GetOrAdd<SugarRBModule>();
    rbModule->Rigid = Rigid;
    // BeHitGroundAction is looked up at each touch, so NextState and LieDown can set or empty it
    // without binding anew.
    rbModule->BeHitGround = {this, [this] { BeHitGroundAction(); }};
    effectCtr = Create<SugarEffectCtr>();
    recordModule = Create<SugarPlayerRecordModule>();
    if (auto graph = engine::FindAsset<engine::AnimatorGraph>("sugarAni"); graph && animator)
        animator->SetGraph(*graph);
    Watcher::On(SugarGameEvent::TriggerComponentEvent, {this, &SugerPlayer::OnCourseEvent});
    steersFrom_ = Clock::Now() + 1;
}

void SugerPlayer::FirstRun() {
    Player::FirstRun();
    for (float at : {0.f, 0.5f})
        AddAnimationClipEvent("race_run", "FootLanding", "", at);
}

void SugerPlayer::Destroyed() {
    effectCtr->ClearEffect();
    Player::Destroyed();
}

// Leaves afterHit_ alone, because NextState still calls it after this.
void SugerPlayer::Normal() {
    PlayerController::GetInstance()->IsContorl = true;
    state_ = State::Free;
    // A flight that ran on would call EndFly later, on a racer that already stands.
    flight_.Kill();
    turn_.Kill();
    BeHitGroundAction = {};
    buff_ = nullptr;
    way_ = continueForce = {};
    for (const char* flag : {"inDie", "inHit", "inFly", "inPudao"})
        ChangeBoolParameters(flag, false);
    ChangeFloatParameters("movespeed", 0);
    SwitchState(animatorStateId::idle, Softly);
    EndHuati("");
    rbModule->CloseRagdoll();
    // StartFly and Death make the body kinematic; here it gets its weight back, unless something
    // holds it.
    Rigid->SetKinematic(isHeld_);
    Rigid->SetVelocity({});
    Rigid->SetSpin({});
    ThisNode().SetAngles({0, ThisNode().Angles().y, 0});
}

void SugerPlayer::SetEnableCharacterController(bool on) {
    // isHeld_ is the opposite of on, so if they differ it is already as asked: on = true with
    // isHeld_ = false changes nothing.
    if (isHeld_ != on)
        return;
    // Set before Normal, which reads it.
    isHeld_ = !on;
    Normal();
}

// -- What others are told ------------------------------------------------------------------------------------------------

Protos::SyncUserPosition SugerPlayer::GetSyncUserPosition() {
    auto record = Player::GetSyncUserPosition();
    auto& shown = record.SugarAni.Make();
    if (animator) {
        shown.Movespeed = animator->GetFloat("movespeed");
        shown.InHuati = animator->GetBool("inHuati");
        shown.OnGround = animator->GetBool("onGround");
        shown.InDie = animator->GetBool("inDie");
        shown.InPudao = animator->GetBool("inPudao");
        shown.InHit = animator->GetBool("inHit");
        shown.JumpTime = animator->GetFloat("jumpTime");
        shown.InFly = animator->GetBool("inFly");
    }
    recordModule->RecordPlayerSync(record);
    return record;
}

void SugerPlayer::StartRecordAction() { recordModule->StartRecord(); }
void SugerPlayer::EndRecordAction() { recordModule->StopRecord(); }

// Replays the run of whoever has the third seat.
void SugerPlayer::PlayRecordAction() {
    auto race = SugarGame::Running();
    auto user = race && race->GameInfo ? race->GameInfo->GetUser(2u) : nullptr;
    // The data is this racer's own recording; the seat only picks the avatar that plays it.
    if (user)
        RobotPlayRecordManager::Instance()->AddRecordPlay(
            AiController::GetInstance()->GetAi(user->UserId), recordModule->RecordData());
}
