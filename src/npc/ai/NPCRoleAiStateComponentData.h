// NPCRoleAiStateComponentData: the saved settings of a character that walks through its day. Actions are the names of
// clips, parted by commas.
#pragma once

#include "components/framework/BoxExtendSaveData.h"

namespace ObjComponentConfig {

// A place on its way.
class NPCRoleAiStateComponentDataList1 final : public Record {
    DESCRIBED(NPCRoleAiStateComponentDataList1)

    Text Id, NextId;
    Vector3 Pos;
    float MoveSp = 0;
    Text MoveAction;     // on the way there
    float DelayTime = 0; // seconds that it stays
    Text DelayAction;
    List<Text> MoveActionList, DelayActionList; // the same, for whoever moves it
    float MoveAllTime = 0, MoveTime = 0;        // of its way, for the room
};

// About, at random.
class NPCRoleAiStateComponentDataList2 final : public Record {
    DESCRIBED(NPCRoleAiStateComponentDataList2)

    float Radius = 0, MoveSp = 0;
    Text MoveAction;
    float MoveMinTime = 0, MoveMaxTime = 0, DelayTime = 0;
    Text DelayAction;
};

class NPCRoleAiStateComponentData final : public BoxExtendSaveData {
    DESCRIBED(NPCRoleAiStateComponentData)

    Text onlyId;             // the room knows it by this
    bool mIsPrivate = false; // each client moves its own
    float mRadius = 0;       // from where people can talk to it
    float mRadiusAngle = 0;  // it looks at people within this angle
    Text mInteractiveAction; // what it does when somebody talks to it
    List<Text> mInteractiveActionList;
    Text mMoveState;     // "Point": from place to place, or "Radius"
    Text mStartState1Id; // the first place
    List<Shared<NPCRoleAiStateComponentDataList1>> mState1;
    Shared<NPCRoleAiStateComponentDataList2> mState2;
};

} // namespace ObjComponentConfig
