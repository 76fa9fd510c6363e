/*
 * Describes the six commands; what they do is in the header's template.
 */
#include "games/singing/turns/RobSongCommads.h"

DESCRIBE(RobSongPrepareResponse, ICommads)
DESCRIBE(RobSongPreparePush, ICommads)
DESCRIBE(RobSongGameStartPush, ICommads)
DESCRIBE(RobSongGrabResponse, ICommads)
DESCRIBE(RobSongGEventPush, ICommads)
DESCRIBE(RobSongGameFinishPush, ICommads)
