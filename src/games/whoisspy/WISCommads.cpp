/*
 * Describes the command classes to the engine, each with ICommads as its base; what they do is set
 * by the template arguments in the header.
 */
#include "games/whoisspy/WISCommads.h"

DESCRIBE(UPrepareResponseCommand, ICommads)
DESCRIBE(UPreparePushCommand, ICommads)
DESCRIBE(UGameStartPushCommand, ICommads)
DESCRIBE(UVoteStartPushCommand, ICommads)
DESCRIBE(UVoteResponseCommand, ICommads)
DESCRIBE(UVotePushCommand, ICommads)
DESCRIBE(UVoteResultPushCommand, ICommads)
DESCRIBE(UTalkPushCommand, ICommads)
DESCRIBE(UEventPushCommand, ICommads)
DESCRIBE(UGameFinishPushCommand, ICommads)
