// BodySolver: bends a whole figure so that its body, hands, feet and head come to the nodes they are
// given, after the animation and over it: seats, instruments, handlebars, hands that hold each other.
//
//   solver->leftHand = {.target = handle, .positionWeight = 1, .rotationWeight = 0.2f};
//
// It works in every frame while it is enabled, and whenever Solve() is called.
#pragma once

#include "engine/animation/Figure.h"
#include "engine/animation/Kinematics.h"
#include "engine/scene/Behaviour.h"

namespace engine {

class HeadEffector;

class BodySolver final : public Behaviour {
    DESCRIBED(BodySolver)

    struct Effector {
        Ref<Node> target;
        float positionWeight = 0, rotationWeight = 0; // 0 to 1
        Vector3 offset{}; // added to where it should be, in the world; forgotten once solved
    };
    Effector body, leftHand, rightHand, leftFoot, rightFoot; // the body has no rotation
    Ref<HeadEffector> head;

    // The bones; those of the figure's animator unless others were set.
    Figure& Bones();

    void Solve();

protected:
    void Enabled() override { OnSolve(SolveOrder::Reaching, {this, &BodySolver::Solve}); }
    void Disabled() override { OffSolve(SolveOrder::Reaching, {this, &BodySolver::Solve}); }

private:
    struct Limb {
        Effector* effector;
        HumanBone upper, lower, end;
        Vector3 side; // where its joint bends to, in this node's space
    };
    std::array<Limb, 4> Limbs();
    void MoveBody();
    void LeanTowards(const Limb& arm);
    void Reach(const Limb& limb);

    Figure bones_;
};

// HeadEffector: stands on the node where a figure's head should be.
class HeadEffector final : public Behaviour {
    DESCRIBED(HeadEffector)

    void SetSolver(const Ref<BodySolver>& solver); // none: lets go

    float positionWeight = 0, rotationWeight = 0;
    float bodyWeight = 0.8f; // how much of the way the whole body goes; the back bends for the rest
    float bendWeight = 1;
    // How far each bone of the back turns with the head, lowest first.
    std::vector<ChainLink> bendBones;

private:
    friend class BodySolver;
    void Move(Node& head, Node& hips) const;
    void Turn(Node& head) const;
    Ref<BodySolver> solver_;
};

} // namespace engine
