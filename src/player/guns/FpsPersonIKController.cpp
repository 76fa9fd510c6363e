/*
 * Gives an avatar the animator graph of somebody with a gun and adjusts its pose to the aim.
 * Created keeps the earlier graph and puts in one chosen by gender; Destroyed brings back that
 * graph and the hand's place. In between, LateFrame either ties the right hand to the camera or
 * bends the chest towards the last point that MoveFollow took.
 */
#include "player/guns/FpsPersonIKController.h"

#include "avatar/record/ElementModule.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Assets.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"

#include <algorithm>

namespace FpsController {

DESCRIBE(FpsPersonIKController, Behaviour)

using engine::HumanBone;

constexpr int Arms = 1; // the animator's layer

// Any role that isn't an Ai is taken for the user, whose own data is read. Where the data is
// missing, the answer is Man.
static int GenderOf(const Ref<RoleBase>& role) {
    if (auto ai = role.As<Ai>()) {
        auto info = AiController::GetInstance()->GetAIUserInfo(ai->AiUserId);
        return info ? info->mouldGerden : Gender::Man;
    }
    const auto& own = VantaClient::ElementModule::Instance()->CustomData;
    return own ? int(own->mould_gender) : Gender::Man;
}

// -- Its life --------------------------------------------------------------------------------------------------------

Ref<FpsPersonIKController> FpsPersonIKController::Begin(const Ref<engine::Animator>& animator) {
    // A second Begin on the same animator gives the controller that is there, and without an
    // animator there is none.
    return animator ? animator->ThisNode().GetOrAdd<FpsPersonIKController>() : nullptr;
}
void FpsPersonIKController::End() { DestroyNow(this); } // the next may begin in this frame

void FpsPersonIKController::Created() {
    getAnimator = Get<engine::Animator>();
    // Has to be read before Exchange, or Destroyed would bring back the gun's own graph.
    before_ = getAnimator->Graph();
    bool isWoman = GenderOf(ThisNode().GetAbove<RoleBase>()) == Gender::Woman;
    auto graph = engine::FindAsset<engine::AnimatorGraph>(isWoman ? "tps_female" : "tps_male");
    if (!graph)
        throw Error(graph.error());
    Exchange(*graph);
    SetArms(hold_);
    Watcher::On(MoxEventType::FpsCameraMoveFollow, {this, &FpsPersonIKController::MoveFollow});
}
void FpsPersonIKController::Destroyed() {
    // Comes before the return below, so that the listener goes even if the animator is already
    // gone.
    Watcher::Off(MoxEventType::FpsCameraMoveFollow, {this, &FpsPersonIKController::MoveFollow});
    if (!getAnimator || !before_)
        return;
    // Only a hand that LateFrame has moved has a place to go back to.
    if (auto hand = handAt_ ? getAnimator->Bone(HumanBone::RightHand) : nullptr)
        hand->SetLocalPosition(*handAt_);
    Exchange(before_);
}

// The avatar goes on with its clip if the new graph has it.
void FpsPersonIKController::Exchange(const Ref<engine::AnimatorGraph>& graph) {
    auto role = ThisNode().GetAbove<RoleBase>();
    getAnimator->SetGraph(graph);
    if (role && getAnimator->HasState(role->curClipname))
        getAnimator->Play(role->curClipname);
}

void FpsPersonIKController::SetArms(bool hold) {
    hold_ = hold;
    if (getAnimator) // a hidden avatar gets it when it shows again
        getAnimator->SetLayerWeight(Arms, hold);
}

// -- Aiming ----------------------------------------------------------------------------------------------------------

void FpsPersonIKController::MoveFollow(Vector3 target) {
    if (isplayer)
        aimTarget = target;
}

void FpsPersonIKController::LateFrame() {
    constexpr float Most = 40;
    auto chest = getAnimator->Bone(HumanBone::Chest),
         hand = getAnimator->Bone(HumanBone::RightHand);
    if (camera_ && hand) { // seen through its own eyes, the hand goes to the camera
        // Noted once, before the first move; later the hand's place would already be the one at
        // the camera.
        if (!handAt_)
            handAt_ = hand->LocalPosition();
        // The hand's turn as seen from the avatar, set under the camera's turn below. So the grip
        // stays as animated and only follows the view: if both face the same way, the hand's turn
        // doesn't change.
        Quaternion held = ThisNode().Rotation().Inverse() * hand->Rotation();
        hand->SetPosition(camera_->PointToWorld({0.2f, -0.3f, 0.45f}));
        return hand->SetRotation(camera_->Rotation() * held);
    }
    // Until a first target is heard, the animated pose stays.
    if (!chest || !aimTarget)
        return;
    // The chest takes the arms and the gun along; the head follows on its neck.
    Vector3 way = *aimTarget - chest->Position();
    // The angle above the horizon in degrees: a target 1 up and 1 away gives 45, which is cut to
    // 40 below. One straight overhead gives 90, with no division by 0.
    float up = std::atan2(way.y, Vector2(way.x, way.z).Length()) * 57.29578f;
    Quaternion bend = Quaternion::FromAxis(ThisNode().Right(), -std::clamp(up, -Most, Most));
    // The bend stands on the left, so it turns about the avatar's right in world space, on top of
    // the pose that the chest has.
    chest->SetRotation(bend * chest->Rotation());
}

} // namespace FpsController
