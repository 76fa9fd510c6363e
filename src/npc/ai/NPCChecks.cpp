/*
 * Answers the questions of behaviour trees with Success or Failure at each update. Two answers
 * come from the scene, by a ray and by a distance, and two from the NPCController that the tree
 * holds as "Controller". The other tasks are just described here and answer in the header. The
 * distance check alone keeps state of its own between updates.
 */
#include "npc/ai/NPCChecks.h"

#include "engine/behaviour/BehaviourTree.h"
#include "engine/physics/Physics.h"
#include "npc/ai/NPCController.h"
#include "player/PlayerController.h"

DESCRIBE(NPCTriggerCheck, engine::Task, FIELDS(CheckDistance, Height))
DESCRIBE(NPCDisCheck, engine::Task, FIELDS(dis, target))
DESCRIBE(NPCAutoMoveCheck, engine::Task)
DESCRIBE(NPCPathCheck, engine::Task)
DESCRIBE(IsMasterControl, engine::Task, FIELDS(BoolValue))
DESCRIBE(IsFollow, engine::Task, FIELDS(InFollowing))
DESCRIBE(IsMoving, engine::Task, FIELDS(CanMove))
DESCRIBE(IsGround, engine::Task, FIELDS(OnGround))
DESCRIBE(IsJumping, engine::Task, FIELDS(InJump))
DESCRIBE(IsRotating, engine::Task, FIELDS(InRotating))
DESCRIBE(CheckDoThing, engine::Task, FIELDS(InDoing))
DESCRIBE(RobotTypeConditional, engine::Task, FIELDS(RobotType))

using Status = engine::Task::Status;

Status NPCTriggerCheck::OnUpdate() {
    auto hit = engine::Physics::CastRay(owner->Position() + Vector3::Up * Height, owner->Forward(),
                                        CheckDistance);
    return hit && !hit->collider->IsTrigger() ? Status::Success : Status::Failure;
}

Status NPCDisCheck::OnUpdate() {
    if (auto player = OwnPlayer(); player && !*target)
        target = Ref<Node>(&player->ThisNode());
    // The second Success of an arrival. With dis = 3 and distances of 5, 2, 2, 2 the updates give
    // Failure, Success, Success, Failure.
    if (count == 0) {
        count = -1;
        return Status::Success;
    }
    Ref<Node> who = target;
    bool isAway = !who || (who->Position() - owner->Position()).Length() > dis;
    // Succeeds just on the change from away to near; wasAway_ is renewed even when this fails.
    // Without a target they count as away.
    if (std::exchange(wasAway_, isAway) == isAway || isAway)
        return Status::Failure;
    count = 0;
    tree->Set("DisInCount", tree->Get<int>("DisInCount") + 1);
    return Status::Success;
}

// None if they may not move, so that the two checks below then both fail; otherwise exactly one of
// them succeeds.
static Ref<NPCController> Movable(const engine::Task& task) {
    auto controller = task.tree->Get<Ref<NPCController>>("Controller");
    return controller && controller->CanMove ? controller : nullptr;
}
Status NPCAutoMoveCheck::OnUpdate() {
    auto controller = Movable(*this);
    return controller && controller->AutoMove ? Status::Success : Status::Failure;
}
Status NPCPathCheck::OnUpdate() {
    auto controller = Movable(*this);
    return controller && !controller->AutoMove ? Status::Success : Status::Failure;
}
