// SugarRBModule: the body of somebody in the obstacle race: its odd shape, and how it hangs limp when it was knocked away.
//
//   rbModule->ActiveRagdoll();
//   rbModule->AddForce(away * 12 + Vector3::Up * 12);
//   ...
//   rbModule->CloseRagdoll(); // it gets up from its back or its face, as it lies
#pragma once

struct SugarBone;
namespace engine {
class Animator;
class Collider;
class RigidBody;
struct Contact;
} // namespace engine
namespace VantaClient {
class CustomRoleController;
}

class SugarRBModule final : public Behaviour {
    DESCRIBED(SugarRBModule)

    void ActiveRagdoll();
    void CloseRagdoll();
    void AddForce(Vector3 force); // an impulse, of which each bone gets its share
    void ForceShape();            // needed again once the avatar's looks have come

    // The user's own: the avatar's body, which comes along, and what hears each touch of the ground. None for others.
    Ref<engine::RigidBody> Rigid;
    Callback<> BeHitGround;

protected:
    void FirstRun() override { ForceShape(); }
    void FixedStep() override;
    void LateFrame() override;

private:
    struct Limb {
        const SugarBone* bone;
        Ref<Node> node;
        Ref<engine::RigidBody> body;
        Vector3 position; // before it was limp, from the bone above it
    };
    struct Pose {
        Ref<Node> bone;
        Quaternion rotation;
    };
    const Limb* Find(std::string_view bone) const;
    void Hang(const SugarBone& bone);
    void RestoreState(const engine::Contact& contact);
    void Follow();
    void Pull();
    void KeepBones();
    void GetUp();
    void Rise();

    Ref<engine::Animator> animator_;
    Ref<Node> Root; // of the skeleton
    bool inRagDoll = false;

    // -- While it is limp; a body without these bones has no limbs ---------------------------------
    std::vector<Limb> limbs_;
    std::vector<Ref<Behaviour>> added_;        // to the bones
    std::vector<Ref<engine::Collider>> solid_; // around it while it stands
    Vector3 rootPosition_;                     // of the skeleton in its body, before
    Quaternion rootRotation_;
    Vector3 restsAt_; // the skeleton's top, in the world
    Quaternion restsTurned_;
    unsigned restsSince_ = 0;

    // -- How it lay, for as long as that still shows -------------------------------------------------
    float rising_ = 0; // seconds
    std::vector<Pose> lay_;
    Ref<Node> hips_;
    Vector3 hipsPosition_; // without that, from the bone above them
    Vector3 layAt_;        // the hips, seen from the avatar
    Quaternion layTurned_;
};
