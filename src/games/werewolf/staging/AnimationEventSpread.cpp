/*
 * Writes one fixed log line per call, whatever the event's argument.
 */
#include "games/werewolf/staging/AnimationEventSpread.h"

DESCRIBE(AnimationEventSpread, Behaviour, METHODS(TargetPointEvent))

void AnimationEventSpread::TargetPointEvent(const std::string&) { Log::Info("ҵ"); }
