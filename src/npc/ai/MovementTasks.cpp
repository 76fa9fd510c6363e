/*
 * Tasks for behaviour trees that move a figure, turn it and look at what is around it. They share
 * state through tree variables: WalkForwardAction adds up MoveTime while CanMove holds,
 * IsTriggerMovementEvent clears CanMove when that time is long enough, and RestartMove sets both
 * anew. isRotating works as a lock between turning tasks. Walking tasks do one frame's step and
 * report Success, so the tree has to run them again to keep somebody moving.
 */
#include "npc/ai/MovementTasks.h"

#include "building/BuildObject.h"
#include "engine/animation/Animator.h"
#include "engine/behaviour/BehaviourTree.h"
#include "engine/physics/Physics.h"
#include "npc/ai/NPCController.h"
#include "npc/ai/Steps.h"

DESCRIBE(WalkForwardAction, engine::Task, FIELDS(CanMove, MoveTime, Speed))
DESCRIBE(MoveTowardsAction, engine::Task, FIELDS(speed, target))
DESCRIBE(RotateAction, engine::Task, FIELDS(eular, speed, canRun, isRotating))
DESCRIBE(RestartMove, engine::Task, FIELDS(CanMove, MoveTime))
DESCRIBE(StopMove, engine::Task, FIELDS(CanMove, MoveTime))
DESCRIBE(IsTriggerMovementEvent, engine::Task, FIELDS(MoveTime, CanMove, TriggerTimeInterval))
DESCRIBE(CheckGround, engine::Task, FIELDS(CheckDistance, OnGround))
DESCRIBE(CheckHeight, engine::Task, FIELDS(Target, maxHeight, curObjectHeight, canJump))
DESCRIBE(CanSeeObject, engine::Task, FIELDS(CheckDistance, CheckObjectName, SeeObject, CanRun))

using engine::Physics;
using Status = engine::Task::Status;

static Ref<engine::Animator> FigureOf(const engine::Task& task) {
    return task.owner->GetBelow<engine::Animator>();
}

// For graphs with a speed, and for people's, which have a state for walking.
static void ShowSpeed(const Ref<engine::Animator>& figure, float speed) {
    if (!figure)
        return;
    figure->SetFloat("moveSpeed", speed);
    // Both states must exist, or a graph could start walking and have no way back to idle.
    if (figure->HasState("walk") && figure->HasState("idle"))
        Steps::Show(figure, speed > 0 ? "walk" : "idle");
}

// -- Moving ----------------------------------------------------------------------------------------------------------

Status WalkForwardAction::OnUpdate() {
    if (!CanMove) {
        MoveTime = 0;
        return Status::Failure;
    }
    MoveTime = MoveTime + Clock::FrameTime();
    // The figure is shown with a fixed 1; Speed only sets how far it moves.
    ShowSpeed(FigureOf(*this), 1);
    Steps::Along(*owner, Speed);
    return Status::Success;
}

void MoveTowardsAction::OnStart() {
    if (auto controller = tree->Get<Ref<NPCController>>("Controller"))
        Steps::Show(controller->Ani, "walk");
}
Status MoveTowardsAction::OnUpdate() {
    // Read once, so the test and the step use the same node. At the target nothing moves, yet the
    // task still succeeds.
    Ref<Node> aim = target;
    if (!aim)
        Steps::Along(*owner, speed);
    else if (!Steps::IsAt(*owner, aim->Position()))
        Steps::TowardsPoint(*owner, aim->Position(), speed);
    return Status::Success;
}

void RotateAction::OnStart() {
    left_.reset();
    if (isRotating) // another task turns them already
        return;
    isRotating = true;
    left_ = std::abs(float(eular));
    ani = FigureOf(*this);
    ShowSpeed(ani, 0);
    // Whole-number division: 90 gives -2, held to -1; -90 gives 1; 30 gives 0.
    if (ani)
        ani->SetFloat("direction", float(std::clamp(-eular / 45, -1, 1)));
}
Status RotateAction::OnUpdate() {
    if (left_) {
        // Never more than what is left, so the turn ends exactly on its angle: with 0.3 degrees
        // left, 20 a second and a frame of 0.05 s, the step is 0.3 and not 1. The least speed of 1
        // makes sure it ends.
        float step = std::min(*left_, std::max(speed, 1.f) * Clock::FrameTime());
        owner->Turn({0, eular < 0 ? -step : step, 0});
        *left_ -= step;
        if (*left_ > 0)
            return Status::Running;
        // Emptied before isRotating is given back, so that OnEnd leaves alone a lock that another
        // task may have taken since.
        left_.reset();
        canRun = true;
        isRotating = false;
    }
    // A task that found somebody else turning waits here until that turn is over.
    return isRotating ? Status::Running : Status::Success;
}
void RotateAction::OnEnd() {
    // Without this, a turn cut short would keep isRotating set and the others waiting.
    if (left_) // stopped by the tree before its end
        isRotating = false;
    if (ani)
        ani->SetFloat("direction", 0);
}

void RestartMove::OnStart() {
    CanMove = true;
    MoveTime = 0;
}
void StopMove::OnStart() {
    CanMove = false;
    MoveTime = 0;
    ShowSpeed(FigureOf(*this), 0);
}
Status IsTriggerMovementEvent::OnUpdate() {
    if (MoveTime < TriggerTimeInterval)
        return Status::Failure;
    // WalkForwardAction sees this at its next update, fails and sets MoveTime back to 0.
    CanMove = false;
    return Status::Success;
}

// -- What is there ---------------------------------------------------------------------------------------------------

Status CheckGround::OnUpdate() {
    // The ray starts 0.05 above the feet, so with a CheckDistance of 0.1 it reaches 0.05 below
    // them. The answer is in OnGround; the task succeeds either way.
    OnGround = bool(Physics::CastRay(owner->Position() + Vector3{0, 0.05f, 0.2f}, Vector3::Down,
                                     CheckDistance));
    return Status::Success;
}

void CheckHeight::OnStart() {
    // Cleared first, so a missing target or collider makes OnUpdate fail whatever height was
    // measured before.
    canJump = false;
    Ref<Node> thing = Target;
    auto collider = thing ? thing->Get<engine::Collider>() : nullptr;
    if (!collider)
        return;
    curObjectHeight = collider->Bounds().high.y;
    // The BuildObject is looked for exactly two levels above the node with the collider.
    auto parent = thing->Parent() ? thing->Parent()->Parent() : nullptr;
    canJump = parent && parent->Get<BuildObject>();
}
Status CheckHeight::OnUpdate() {
    return canJump && curObjectHeight <= maxHeight ? Status::Success : Status::Failure;
}

Status CanSeeObject::OnUpdate() {
    auto hit =
        Physics::CastRay(owner->Position() + Vector3::Up * 0.2f, owner->Forward(), CheckDistance);
    if (!hit || hit->collider->IsTrigger()) {
        // Triggers count as nothing seen. Name and node are cleared together, so that the tree
        // does not go on with an earlier find.
        CheckObjectName = "";
        SeeObject = Ref<Node>();
        return Status::Failure;
    }
    Ref<Node> thing = &hit->collider->ThisNode();
    CheckObjectName = thing->Name();
    SeeObject = thing;
    CanRun = false;
    return Status::Success;
}
