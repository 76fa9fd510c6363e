/*
 * Lists the fields of the match settings and of the transforms nested in them for DESCRIBE. The
 * names are those of the members in the header, odd spellings included, so renaming a member there
 * means changing it here.
 */
#include "components/rules/UniversityMatchSaveData.h"

namespace ObjComponentConfig {
DESCRIBE(UniversalTransform, Record, FIELDS(Pos, Rot, Scale))
DESCRIBE(UniversityMatchSaveData, ComponentData,
         FIELDS(gameMode, maxMatchPersonCount, gameTotalTime, isOpenRankList, rankTransforms,
                rankTriggerTransforms, iconRankPosition, iconRankPath, iconRankName,
                gameStartCondition, gameStartWaitTime, gameStartMinPersonCount,
                gameStartIconPositon, gameStartIconExtend, gameStartIconPath, gameStartIconName),
         FIELDS(gameStartWaitArea, gameStartWaitLimitsMove, gameEndArea, endPosiitonSend,
                isDelaySend, delaySendTime))
} // namespace ObjComponentConfig
