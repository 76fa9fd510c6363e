/*
 * Describes the records of NpcDataSave.h, with the base and the fields of each. The triggers name
 * NPCTriggerBase as their base, so isActive stands in the base's list and isn't repeated in
 * theirs.
 */
#include "npc/people/NpcDataSave.h"

DESCRIBE(NpcTypeSet, Record,
         FIELDS(mould_name, mould_id, NpcConfigName, NpcConfigData, gender, NpcType, CanMove,
                AutoMove, nPCCustomData, ActionName, ActionInfo))
DESCRIBE(NpcDataSave, Record, FIELDS(boxTriggerExtendLiberary, npcTypeSet))
DESCRIBE(NPCTriggerBase, Record, FIELDS(isActive))
DESCRIBE(NPCMainTriggerEvent, NPCTriggerBase, FIELDS(lists))
DESCRIBE(NPCClickTriggerEvent, NPCTriggerBase, FIELDS(lists))
DESCRIBE(NPCExitTriggerEvent, NPCTriggerBase, FIELDS(lists))
DESCRIBE(NPCNearTriggerEvent, NPCTriggerBase, FIELDS(type, lists))
DESCRIBE(NPCWaypoint, NPCTriggerBase, FIELDS(time, waypoints))
DESCRIBE(RelevanceAction, Record, FIELDS(_relevanceAction, _responseAction))
DESCRIBE(MultiplayerAction, Record, FIELDS(ActiveAction, relevanceActions))
