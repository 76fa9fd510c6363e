/*
 * Describes the session singleton, its state and its two calls.
 */
#include "games/spacewolf/tasks/SpaceKillTimeLineSession.h"

DESCRIBE(SpaceKillTimeLineSession, CSingletion<SpaceKillTimeLineSession>, FIELDS(gameState),
         METHODS(StartNewRun, ReportDeadRun))
