// NpcDataSave: what the tools save for people of a scene: who they are, and what happens when somebody comes. Scenes
// themselves have it as an NpcBinderSaveData.
#pragma once

#include "components/framework/BoxTriggerExtendLiberary.h"
#include "npc/ai/PartolPath.h"
#include "proto/records/PersonList.h"

// Has the fields of an NpcBinderSaveData except for the held objects. The defaults differ, too:
// gender starts at 0 here and at 1 there, so a record without a gender reads differently in the
// two.
class NpcTypeSet final : public Record {
    DESCRIBED(NpcTypeSet)

    Text mould_name, mould_id, NpcConfigName, NpcConfigData;
    int gender = 0, NpcType = 0;
    bool CanMove = false, AutoMove = false;
    // A new record starts with customs of its own instead of null.
    Shared<NPCCustomData> nPCCustomData = Create<NPCCustomData>();
    Text ActionName, ActionInfo;
};

class NpcDataSave final : public Record {
    DESCRIBED(NpcDataSave)

    Shared<AnimatorEditor::BoxTriggerExtendLiberary> boxTriggerExtendLiberary =
        Create<AnimatorEditor::BoxTriggerExtendLiberary>();
    Shared<NpcTypeSet> npcTypeSet = Create<NpcTypeSet>();
};

// -- What happens ----------------------------------------------------------------------------------------------------

class NPCTriggerBase : public Record {
    DESCRIBED(NPCTriggerBase)
    using Entries = List<Shared<AnimatorEditor::PersonList>>;

    // A new trigger of any kind starts switched off.
    bool isActive = false;
};

class NPCMainTriggerEvent final : public NPCTriggerBase {
    DESCRIBED(NPCMainTriggerEvent)
    Entries lists = Entries::Empty();
};
class NPCClickTriggerEvent final : public NPCTriggerBase {
    DESCRIBED(NPCClickTriggerEvent)
    Entries lists = Entries::Empty();
};
class NPCExitTriggerEvent final : public NPCTriggerBase {
    DESCRIBED(NPCExitTriggerEvent)
    Entries lists = Entries::Empty();
};
class NPCNearTriggerEvent final : public NPCTriggerBase {
    DESCRIBED(NPCNearTriggerEvent)
    int type = 0;
    Entries lists = Entries::Empty();
};
// Holds a path instead of people's entries: it is the one trigger here without PersonLists.
class NPCWaypoint final : public NPCTriggerBase {
    DESCRIBED(NPCWaypoint)
    float time = 1;
    List<Shared<WayPointData>> waypoints = List<Shared<WayPointData>>::Empty();
};

// One of them acts, and others answer.
class RelevanceAction final : public Record {
    // Both are null until they are set, unlike the parts of an NpcDataSave, which are made with
    // it.
    DESCRIBED(RelevanceAction)
    Shared<AnimatorEditor::PersonList> _relevanceAction, _responseAction;
};
class MultiplayerAction final : public Record {
    DESCRIBED(MultiplayerAction)
    Shared<AnimatorEditor::PersonList> ActiveAction;
    // Has no starting value of its own, while the lists of the triggers start from Empty().
    List<Shared<RelevanceAction>> relevanceActions;
};
