#include "games/match/MatchCommads.h"

DESCRIBE(PaokuPrepareResponseCommand, ICommads)
DESCRIBE(PaokuPreparePushCommand, ICommads)
DESCRIBE(PaokuLeavePushCommand, ICommads)
DESCRIBE(PaokuGameStartPushCommand, ICommads)
DESCRIBE(PaokuPassPushCommand, ICommads)
DESCRIBE(PaokuGameFinishPushCommand, ICommads)
