/*
 * Leads a pet and its owner's avatar through one shared action: taking the pet, having it and
 * putting it down. OnStart takes the controls and plays the clips; timed calls then bring the pet
 * into the hands and lead through StartAniEnd, with a lift if there is one, to OnStartFollow,
 * which gives the controls back. OnEnd runs the way back and finishes in Release, which can also
 * break off an action midway. While mPetFollowHand is set, OnUpdate places the pet each frame;
 * otherwise its parent and tweens do.
 */
#include "inventory/pets/BaseMasterInterAction.h"

#include "engine/animation/Animator.h"
#include "inventory/pets/MasterInteractiveActions.h"
#include "inventory/pets/PetController.h"
#include "inventory/pets/PetManager.h"
#include "inventory/pets/PetMasterAniController.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/ShownFrom.h"

DESCRIBE(BaseMasterInterAction, Object)

Ref<BaseMasterInterAction> BaseMasterInterAction::CreateAction(const Shared<PetActionData>& data,
                                                               const Ref<PetController>& pet) {
    // Stays empty for other types, so the caller has to expect none.
    Ref<BaseMasterInterAction> action;
    if (data->type == EnumPetActionType::Touch)
        action = Create<TouchMasterInteractiveAction>();
    else if (data->type == EnumPetActionType::Follow)
        action = Create<FollowMasterInteractiveAction>();
    if (action)
        action->Init(data, pet);
    return action;
}

void BaseMasterInterAction::Init(const Shared<PetActionData>& data, const Ref<PetController>& pet) {
    mData = data;
    mPet = pet;
    // Taken before the action touches the pet, since TakePet and Free both set it back to this
    // size.
    size_ = pet->ThisNode().Scale();
    mMaster = OwnPlayer();
    mPMAC = mMaster->animator->ThisNode().GetOrAdd<PetMasterAniController>();
}

// Take and GiveBack get the same callback, so it is made in one place.
static Callback<> PutDown() { return {PetManager::GetInstance(), &PetManager::PutDown}; }

void BaseMasterInterAction::TakeControl(Walking walking) {
    auto controller = PlayerController::GetInstance();
    const bool mayWalk = walking == Walking::EndsIt;
    hasControl_ = true;
    controller->GiveBack(PutDown()); // the stick may have been taken in another way
    controller->Take(PutDown(), {},
                     mayWalk ? PlayerController::Stick::Free : PlayerController::Stick::Taken);
    controller->EnableCharacterController(mayWalk);
}

void BaseMasterInterAction::GiveControlBack() {
    // Does nothing without control, so Release may call it though OnStartFollow already has.
    if (!std::exchange(hasControl_, false))
        return;
    PlayerController::GetInstance()->GiveBack(PutDown());
    if (mMaster)
        mMaster->SetEnableCharacterController(true);
}

// With a state of the avatar, which the others in the room see, too.
void BaseMasterInterAction::PlayMaster(const std::string& state) {
    if (mMaster && !state.empty())
        mMaster->SwitchState(state, 0.3f, RoleBase::SameClip::Restarts);
}

// The calls end with this action.
void BaseMasterInterAction::Later(float seconds, void (BaseMasterInterAction::*then)()) {
    engine::CallLater(this, seconds, {this, then});
}

// -- Taking it ----------------------------------------------------------------------------------------------------------

void BaseMasterInterAction::OnStart() {
    TakeControl();
    mState = EnumPetMasterState::Starting;
    if (mData->id == PetActionData::Along)
        Free(), mPet->ResetAni();
    else
        TakePet();
    mPMAC->SetActive(false);
    PlayMaster(mData->masterStartAni);
    if (mData->startNodeTime > 0)
        Later(mData->startNodeTime, &BaseMasterInterAction::IntoHands);
    // Without a time the next step follows at once, still within OnStart.
    if (mData->startTime > 0)
        Later(mData->startTime, &BaseMasterInterAction::StartAniEnd);
    else
        StartAniEnd();
}

void BaseMasterInterAction::TakePet() {
    constexpr float Comes = 0.25f;
    Ref<Node> pet = &mPet->ThisNode();
    mPet->PlayAni(mData->startAniName);
    pet->SetParent(&mMaster->ThisNode());
    pet->SetLocalScale(size_); // they may be as small as a mouse for a while
    // From wherever the pet stands to its place by the avatar, in the avatar's own space.
    engine::MoveLocalTo(pet, mData->startOffset, Comes);
    engine::TurnLocalTo(pet, Quaternion::FromAngles(mData->startRotOffset), Comes);
}

void BaseMasterInterAction::StartAniEnd() {
    if (!mPet)
        return;
    mState = EnumPetMasterState::Doing;
    // Passed twice when there is a lift: the first time hasExtra is used up and Lift starts, whose
    // end calls this again and goes on to OnStartFollow.
    if (!mData->startExtraAni.empty() && std::exchange(hasExtra, false))
        return Lift();
    OnStartFollow();
}

void BaseMasterInterAction::Lift() {
    mPet->PlayAni(mData->startExtraAni);
    PlayMaster(mData->masterStartExtraAni);
    engine::StartTween(this, mData->startExtraNodeTime, [this](float part) {
        // Only the offset grows here; HoldPet adds it while the pet is in the hands. Halfway
        // through, an offset of 0.4 upwards gives 0.2.
        lifted_ = mData->startExtraOffset * part;
    }).OnComplete({this, &BaseMasterInterAction::StartAniEnd});
}

// -- Having it ----------------------------------------------------------------------------------------------------------

void BaseMasterInterAction::OnStartFollow() {
    // Without a bone the pet stays where it is, in the hands if IntoHands has run.
    if (!mData->followPointName.empty())
        PutOnBone();
    GiveControlBack();
}

void BaseMasterInterAction::PutOnBone() {
    constexpr float Comes = 0.1f;
    // Has to end first, as HoldPet would stop the tweens below in the next frame.
    mPetFollowHand = false;
    Ref<Node> pet = &mPet->ThisNode(), bone = mPMAC->ThisNode().FindDeep(mData->followPointName);
    if (!bone)
        return;
    pet->SetParent(bone);
    engine::MoveLocalTo(pet, mData->followLocalPos, Comes);
    engine::TurnLocalTo(pet, Quaternion::FromAngles(mData->followLocalEular), Comes);
}

void BaseMasterInterAction::IntoHands() {
    mPetFollowHand = true;
    held_ = 0;
    lifted_ = {};
    // Where the pet is in the world now; HoldPet blends from here, so it doesn't jump into the
    // hands.
    if (mPet)
        from_ = mPet->ThisNode().Position();
}

void BaseMasterInterAction::OnUpdate() {
    if (mPetFollowHand && mPet && mPMAC)
        HoldPet(engine::Clock::FrameTime());
}

// The hand's centre is a place in the world, but the offsets count in the parent's axes, hence the
// two steps. Then it blends over from where the pet was: after 0.1 of the 0.2 seconds it is
// halfway. Tweens are stopped because they would pull at the same position.
void BaseMasterInterAction::HoldPet(float time) {
    constexpr float Comes = 0.2f;
    held_ += time;
    Node& pet = mPet->ThisNode();
    engine::KillTweens(&pet);
    pet.SetPosition(mPMAC->GetHandCenter());
    pet.SetLocalPosition(pet.LocalPosition() + mData->followOffset + lifted_);
    pet.SetPosition(Vector3::Lerp(from_, pet.Position(), std::min(held_ / Comes, 1.f)));
}

// -- Putting it down ----------------------------------------------------------------------------------------------------

void BaseMasterInterAction::OnEnd() {
    // Stops a lift that is still running, which would otherwise end in StartAniEnd and start the
    // following anew.
    engine::KillTweens(this);
    mState = EnumPetMasterState::Ending;
    TakeControl();
    mPMAC->SetActive(false);
    PlayMaster(mData->masterEndAni);
    mPet->PlayAni(mData->endAniName);
    OnEndFollow();
    // With no time for carrying, the pet is let go at once.
    if (mData->endNodeTime == 0)
        return Release();
    Node& pet = mPet->ThisNode();
    // It may hang on a bone. The rotation here and the offset in PutOnGround count from the
    // avatar, so PutOnGround also has to come before Release, which takes the pet off it.
    pet.SetParent(&mMaster->ThisNode());
    pet.SetLocalRotation(Quaternion::FromAngles(mData->startRotOffset));
    IntoHands();
    Later(mData->endNodeTime, &BaseMasterInterAction::PutOnGround);
    Later(mData->endTime, &BaseMasterInterAction::Release);
}

void BaseMasterInterAction::PutOnGround() {
    mPetFollowHand = false;
    if (mPet)
        engine::MoveLocalTo(&mPet->ThisNode(), mData->startOffset, 0.15f);
}

void BaseMasterInterAction::Release() {
    engine::KillTweens(this);
    // Worked out before the state and the control are reset below. It is true when the action is
    // broken off while the avatar is still held in a clip, which then has to be ended with idle.
    const bool stands = hasControl_ && mState != EnumPetMasterState::Ending; // which has a clip
    mState = EnumPetMasterState::None;
    mPetFollowHand = false;
    if (mPMAC)
        mPMAC->SetActive(false);
    if (auto set = OwnPlayerSet())
        set->TriggerClear();
    Free();
    // Comes a second time after OnEnd, so an override has to bear being called twice.
    OnEndFollow();
    GiveControlBack();
    if (mPet)
        mPet->ResetAni();
    if (stands && mMaster)
        mMaster->SwitchState(animatorStateId::idle);
}

void BaseMasterInterAction::Free() {
    if (!mPet)
        return;
    Node& pet = mPet->ThisNode();
    // Their targets are local and would be wrong below the next parent.
    engine::KillTweens(&pet);
    // Asked while the pet still has its old parent. One that isn't on the avatar stays where it
    // stands.
    if (mMaster && pet.IsUnder(mMaster->ThisNode())) // such as on the avatar's head
        pet.SetPosition(mMaster->ThisNode().PointToWorld(mData->startOffset));
    pet.SetParent(&PetManager::GetInstance()->ThisNode());
    pet.SetLocalScale(size_);
    // Keeps the way it faces and sets it upright, whatever tilt the hand or bone gave it.
    pet.SetAngles({0, pet.Angles().y, 0});
    SetShown(pet, 1); // an avatar near the camera dissolves, and its pet with it
}
