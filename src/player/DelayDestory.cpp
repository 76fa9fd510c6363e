/*
 * Waits in a routine and then destroys the whole node, not just this behaviour.
 */
#include "player/DelayDestory.h"

#include "engine/scene/Resting.h"

DESCRIBE(DelayDestory, Behaviour)

static Routine EndLater(Node& node, float seconds) {
    co_await Seconds(seconds);
    Destroy(&node);
}

void DelayDestory::StartDelayDestory(float seconds) {
    StartRoutine(engine::Resting(EndLater(ThisNode(), seconds)));
}
