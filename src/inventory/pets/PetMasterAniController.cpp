/*
 * Bends both arms of an avatar towards an offset that MoveHandTargets adds up. Pull hangs on the
 * animator's solving and works from the hands as the animation has just placed them, so the offset
 * doesn't pile up from frame to frame.
 */
#include "inventory/pets/PetMasterAniController.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Kinematics.h"

DESCRIBE(PetMasterAniController, Behaviour)

using engine::HumanBone;

void PetMasterAniController::Created() {
    ani = Get<engine::Animator>();
    ani->solving.Add({this, &PetMasterAniController::Pull});
}

// Switching either way forgets the old offset, or the hands would jump to it the next time.
void PetMasterAniController::SetActive(bool on) {
    isActive = on;
    offset_ = {};
}
void PetMasterAniController::MoveHandTargets(Vector3 way) { offset_ += way; }

// Without both hand bones the node's own position serves as the centre.
Vector3 PetMasterAniController::GetHandCenter() {
    auto left = ani->Bone(HumanBone::LeftHand), right = ani->Bone(HumanBone::RightHand);
    return left && right ? (left->Position() + right->Position()) / 2 : ThisNode().Position();
}

void PetMasterAniController::Pull(int layer) {
    constexpr float Share = 0.1f; // of the way to the target
    // Layer 0 only: with more layers the pull would be added once for each.
    if (layer != 0 || !isActive || offset_ == Vector3())
        return;
    auto bend = [&](HumanBone upper, HumanBone lower, HumanBone hand) {
        auto a = ani->Bone(upper), b = ani->Bone(lower), c = ani->Bone(hand);
        // An offset of 0.5 to one side aims each hand 0.05 from its place in the clip.
        if (a && b && c)
            engine::BendLimb(*a, *b, *c, c->Position() + offset_ * Share, Vector3::Down);
    };
    bend(HumanBone::LeftUpperArm, HumanBone::LeftLowerArm, HumanBone::LeftHand);
    bend(HumanBone::RightUpperArm, HumanBone::RightLowerArm, HumanBone::RightHand);
}
