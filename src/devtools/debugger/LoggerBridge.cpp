/*
 * Registers doLog, which passes its text on as an info line.
 */
#include "devtools/debugger/LoggerBridge.h"

DESCRIBE(LoggerBridge, Behaviour, METHODS(doLog))
