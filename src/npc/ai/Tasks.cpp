/*
 * Hands the task types to engine::RegisterTypes, so that behaviour trees can call them by name. A
 * task class that is added to this folder needs its place in one of these lists, too; a type that
 * isn't declared in the included headers doesn't build.
 */
#include "npc/ai/Tasks.h"

#include "npc/ai/MovementTasks.h"
#include "npc/ai/NPCActions.h"
#include "npc/ai/NPCChecks.h"
#include "npc/ai/NPCSoundAction.h"

void RegisterPeopleTasks() {
    engine::RegisterTypes<NPCPlayAniAction, NPCTalkAction, NPCPartolAction, NPCEffectAction,
                          NPCRotateActioin, NPCActioning, NPCDancerAction, NPCDJExitAction,
                          NPCDjingActionList, NPCNearBubble, NPCNearGreet, NPCSoundAction,
                          PlayActionClick>();
    engine::RegisterTypes<NPCTriggerCheck, NPCDisCheck, NPCAutoMoveCheck, NPCPathCheck,
                          IsMasterControl, IsFollow, IsMoving, IsGround, IsJumping, IsRotating,
                          CheckDoThing, RobotTypeConditional>();
    engine::RegisterTypes<WalkForwardAction, MoveTowardsAction, RotateAction, RestartMove, StopMove,
                          IsTriggerMovementEvent, CheckGround, CheckHeight, CanSeeObject>();
}
