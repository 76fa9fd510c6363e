/*
 * Registers the behaviours of timeline nodes, each together with the record that holds its data,
 * triggers first and then actions. Documents name a kind by numbers, which NodeTypeMapper turns
 * into a class name, and the record is then created by that name.
 */
#include "npc/timeline/nodes/Classes.h"

#include "npc/timeline/nodes/CameraPathActionNode.h"
#include "npc/timeline/nodes/ClickObjTriggerNode.h"
#include "npc/timeline/nodes/ConditionTriggerNode.h"
#include "npc/timeline/nodes/CreateItemActionNode.h"
#include "npc/timeline/nodes/EffectActionNode.h"
#include "npc/timeline/nodes/ItemTriggerNode.h"
#include "npc/timeline/nodes/NpcPathActionNode.h"
#include "npc/timeline/nodes/PlainActions.h"
#include "npc/timeline/nodes/PlainTriggers.h"
#include "npc/timeline/nodes/PlayerAnimActionNode.h"
#include "npc/timeline/nodes/TalkActionNode.h"
#include "npc/timeline/nodes/VoiceActionNode.h"

// Has to run before the first document is read, since TimeLineData::CreateNode creates records by
// name. A new kind needs both of its classes here, and its numbers in NodeTypeMapper.
void RegisterTimelineNodes() {
    using engine::RegisterTypes;
    RegisterTypes<ContinuedTriggerNode, ContinuedTriggerNodeData, ColliderTriggerNode,
                  ColliderTriggerNodeData, ConditionTriggerNode, ConditionTriggerNodeData,
                  ItemTriggerNode, ItemTriggerNodeData, TalkTriggerNode, TalkTriggerNodeData,
                  RandomTriggerNode, RandomTriggerNodeData, FirstEnterTriggerNode,
                  FirstEnterTriggerNodeData, CurTaskTriggerNode, CurTaskTriggerNodeData,
                  ClickObjTriggerNode, ClickObjTriggerNodeData>();
    // A behaviour reads its record as its own data type, through About, so the two belong together
    // in these lists.
    RegisterTypes<TeleportActionNode, TeleportActionNodeData, DelayActionNode, DelayActionNodeData,
                  CameraPathActionNode, CameraPathActionNodeData, CreateItemActionNode,
                  CreateItemActionNodeData, TalkActionNode, TalkActionNodeData,
                  PlayerAnimActionNode, PlayerAnimActionNodeData, NpcPathActionNode,
                  NpcPathActionNodeData, VoiceActionNode, VoiceActionNodeData, EffectActionNode,
                  EffectActionNodeData, NpcActiveActionNode, NpcActiveActionNodeData,
                  ActiveSceneUIActionNode, ActiveSceneUIActionNodeData, StartGuideActionNode,
                  StartGuideActionNodeData, CompleteTaskActionNode, CompleteTaskActionNodeData>();
}
