// UniversityMatchSaveData: a place where people start a race or another match together.
#pragma once

#include "components/framework/ComponentData.h"

namespace ObjComponentConfig {

class UniversalTransform final : public Record { // an area or a board, seen from its object
    DESCRIBED(UniversalTransform)
    Vector3 Pos, Rot, Scale;
};

class UniversityMatchSaveData final : public ComponentData {
    DESCRIBED(UniversityMatchSaveData)
    using Area = Shared<UniversalTransform>;

    int gameMode = 0; // 1: a race against the time, 4: the best times are listed
    int maxMatchPersonCount = 2, gameTotalTime = 240; // seconds

    bool isOpenRankList = false; // has a board with the best
    Area rankTransforms, rankTriggerTransforms;
    Vector3 iconRankPosition;
    Text iconRankPath, iconRankName = "None";

    int gameStartCondition = 0; // 1: by an icon
    int gameStartWaitTime = 10, gameStartMinPersonCount = 2;
    Vector3 gameStartIconPositon;
    Area gameStartIconExtend;
    Text gameStartIconPath, gameStartIconName = "None";
    Area gameStartWaitArea;
    bool gameStartWaitLimitsMove = false; // who waits stands still

    Area gameEndArea;
    Vector3 endPosiitonSend; // where those come who have finished, maybe after a while
    bool isDelaySend = false;
    float delaySendTime = 0;
};

} // namespace ObjComponentConfig
