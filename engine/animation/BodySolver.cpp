/*
 * Moves a posed figure's bones to its effectors in a fixed order: first the hips, then hips and
 * back for the head, then the back for arms that fall short, then arms and legs, and last the
 * head's turn. Each step starts from the positions that the earlier ones left. The bones are kept
 * in bones_, which Solve fills through Bones() before the other steps read it directly.
 */
#include "engine/animation/BodySolver.h"

#include "engine/animation/Animator.h"

namespace engine {

DESCRIBE(BodySolver, Behaviour)
DESCRIBE(HeadEffector, Behaviour, FIELDS(positionWeight, rotationWeight, bodyWeight, bendWeight))

Figure& BodySolver::Bones() {
    // The hips stand for the whole figure: as long as they are missing, each call searches again.
    if (!bones_[HumanBone::Hips]) {
        auto animator = ThisNode().GetAbove<Animator>();
        if (!animator)
            animator = ThisNode().GetBelow<Animator>(Inactive::Include);
        if (animator)
            bones_ = animator->GetFigure();
    }
    return bones_;
}

std::array<BodySolver::Limb, 4> BodySolver::Limbs() {
    using enum HumanBone;
    // Reach turns these directions by this node's rotation, so joints bend to the same side of the
    // figure wherever it faces.
    constexpr Vector3 elbow{0, -0.3f, -1};
    return {{{&leftHand, LeftUpperArm, LeftLowerArm, LeftHand, elbow},
             {&rightHand, RightUpperArm, RightLowerArm, RightHand, elbow},
             {&leftFoot, LeftUpperLeg, LeftLowerLeg, LeftFoot, Vector3::Forward},
             {&rightFoot, RightUpperLeg, RightLowerLeg, RightFoot, Vector3::Forward}}};
}

void BodySolver::Solve() {
    Node* hips = Bones()[HumanBone::Hips].Get();
    if (!hips)
        return;
    Node* headBone = bones_[HumanBone::Head].Get();
    HeadEffector* effector = head && head->IsRunning() ? head.Get() : nullptr;

    MoveBody();
    if (headBone && effector)
        effector->Move(*headBone, *hips);
    auto limbs = Limbs();
    // Bending the back for one arm moves the other shoulder too, and with it what that arm is
    // missing.
    for (int round = 0; round < 3; ++round) // each arm pulls the other one along
        for (int arm : {0, 1})
            LeanTowards(limbs[arm]);
    for (const Limb& limb : limbs)
        Reach(limb);
    if (headBone && effector)
        effector->Turn(*headBone);
    // An offset counts for one solve, so a lasting one has to be set again each time. Without hips
    // Solve returns earlier, and the offsets stay.
    for (Effector* done : {&body, &leftHand, &rightHand, &leftFoot, &rightFoot})
        done->offset = {};
}

// Where the effector wants what is at `now`.
static Vector3 Wanted(const BodySolver::Effector& effector, Vector3 now) {
    // The weight scales only the way to the target, not the offset: from 0 to a target at 2 with
    // weight 0.5 and offset 0.1 gives 1.1.
    Vector3 place = now;
    if (effector.target)
        place = Vector3::Lerp(now, effector.target->Position(), effector.positionWeight);
    return place + effector.offset;
}

void BodySolver::MoveBody() {
    Node& hips = *bones_[HumanBone::Hips];
    Vector3 now = hips.Position(), wanted = Wanted(body, now);
    if (wanted != now)
        hips.SetPosition(wanted);
}

// What the arm can't reach, the back does.
void BodySolver::LeanTowards(const Limb& arm) {
    Node *upper = bones_[arm.upper].Get(), *lower = bones_[arm.lower].Get();
    Node* hand = bones_[arm.end].Get();
    if (!upper || !lower || !hand)
        return;
    Vector3 shoulder = upper->Position(), now = hand->Position();
    Vector3 way = Wanted(*arm.effector, now) - shoulder;
    float length =
        Vector3::Distance(shoulder, lower->Position()) + Vector3::Distance(lower->Position(), now);
    // An arm of 0.6 reaches 0.588. A target 0.8 away leaves 0.212 for the back; one 1.0 away would
    // leave 0.412, which is cut to 0.24 so that the back doesn't fold.
    float missing = std::min(way.Length() - length * 0.98f, length * 0.4f);
    // An arm that the animation has stretched out also exceeds the 98%; without a wish of its own
    // it must not bend the back.
    if (missing <= 0 || Wanted(*arm.effector, now) == now)
        return;
    using enum HumanBone;
    const ChainLink back[] = {
        {bones_[Spine], 0.3f}, {bones_[Chest], 0.3f}, {bones_[UpperChest], 0.3f}};
    BendChain(back, *upper, shoulder + way.Normalised() * missing, 2);
}

void BodySolver::Reach(const Limb& limb) {
    Node *upper = bones_[limb.upper].Get(), *lower = bones_[limb.lower].Get();
    Node* end = bones_[limb.end].Get();
    if (!upper || !lower || !end)
        return;
    Vector3 now = end->Position(), wanted = Wanted(*limb.effector, now);
    if (wanted != now)
        BendLimb(*upper, *lower, *end, wanted, ThisNode().Rotation() * limb.side);
    // Comes after the bending, which turns the end along with the bones above it.
    if (Node* target = limb.effector->target.Get(); target && limb.effector->rotationWeight > 0)
        end->SetRotation(
            Quaternion::Slerp(end->Rotation(), target->Rotation(), limb.effector->rotationWeight));
}

// -- The head ----------------------------------------------------------------------------------------

void HeadEffector::SetSolver(const Ref<BodySolver>& solver) {
    // Another effector may have taken the old solver's head since; that one must stay.
    if (solver_ && solver_->head == this)
        solver_->head = nullptr;
    solver_ = solver;
    if (solver)
        solver->head = this;
}

void HeadEffector::Move(Node& head, Node& hips) const {
    // Worked out before the hips move, since they take the head along. With the head 1 away,
    // positionWeight 1 and bodyWeight 0.8, the hips go 0.8 and the back bends for the other 0.2.
    Vector3 wanted = Vector3::Lerp(head.Position(), ThisNode().Position(), positionWeight);
    hips.SetPosition(hips.Position() + (wanted - head.Position()) * bodyWeight);
    BendChain(bendBones, head, wanted, 2);
}

void HeadEffector::Turn(Node& head) const {
    Quaternion from = head.Rotation(), to = ThisNode().Rotation();
    Quaternion way = to * from.Inverse();
    std::vector<Quaternion> before;
    // Turning a lower bone turns those above it. Starting from the rotations kept here, shares of
    // 0.3 and 0.6 stay just that and don't add up. A missing bone gets an entry too, so that the
    // indices match.
    for (const ChainLink& link : bendBones)
        before.push_back(link.node ? link.node->Rotation() : Quaternion());
    for (std::size_t i = 0; i < bendBones.size(); ++i)
        if (bendBones[i].node)
            bendBones[i].node->SetRotation(
                Quaternion::Slerp({}, way, rotationWeight * bendWeight * bendBones[i].share) *
                before[i]);
    // Starts at the rotation from before the back was bent, so the back's turn isn't counted
    // twice.
    head.SetRotation(Quaternion::Slerp(from, to, rotationWeight));
}

} // namespace engine
