/*
 * Holds the DESCRIBE entry for each command class that the header declares, all of them with
 * ICommads as their base.
 */
#include "games/race/flow/SugarCommads.h"

DESCRIBE(MPrepareResponseCommand, ICommads)
DESCRIBE(MPreparePushCommand, ICommads)
DESCRIBE(MGameStartPushCommand, ICommads)
DESCRIBE(MStageStartPushCommand, ICommads)
DESCRIBE(MStageCrossResponseCommand, ICommads)
DESCRIBE(MStageCrossPushCommand, ICommads)
DESCRIBE(MStageFinishPushCommand, ICommads)
DESCRIBE(MRobotCreatePushCommand, ICommads)
DESCRIBE(MGameFinishPushCommand, ICommads)
