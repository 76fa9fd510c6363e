/*
 * Describes the fields of three records: the character's own settings, which hold the other two,
 * its places as the list mState1 and its wandering as mState2.
 */
#include "npc/ai/NPCRoleAiStateComponentData.h"

namespace ObjComponentConfig {

DESCRIBE(NPCRoleAiStateComponentDataList1, Record,
         FIELDS(Id, NextId, Pos, MoveSp, MoveAction, DelayTime, DelayAction, MoveActionList,
                DelayActionList, MoveAllTime, MoveTime))
DESCRIBE(NPCRoleAiStateComponentDataList2, Record,
         FIELDS(Radius, MoveSp, MoveAction, MoveMinTime, MoveMaxTime, DelayTime, DelayAction))
DESCRIBE(NPCRoleAiStateComponentData, BoxExtendSaveData,
         FIELDS(onlyId, mIsPrivate, mRadius, mRadiusAngle, mInteractiveAction,
                mInteractiveActionList, mMoveState, mStartState1Id, mState1, mState2))

} // namespace ObjComponentConfig
