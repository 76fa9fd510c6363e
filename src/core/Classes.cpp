/*
 * Registers CoroutineTask and GameTimer with the engine in one call.
 */
#include "core/Classes.h"

#include "core/timers/GameTimer.h"
#include "core/world/CommonCoroutine.h"

void RegisterCoreClasses() {
    engine::RegisterTypes<CoroutineTask, GameTimer>();
}
