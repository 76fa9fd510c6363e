/*
 * Describes LoggerBridge as a Behaviour with one listed method, doLog.
 */
#include "core/debug/LoggerBridge.h"

DESCRIBE(LoggerBridge, Behaviour, METHODS(doLog))
