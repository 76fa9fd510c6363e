#include "player/DelayDestory.h"

DESCRIBE(DelayDestory, Behaviour)

static Routine EndLater(Node& node, float seconds) {
    co_await Seconds(seconds);
    Destroy(&node);
}

void DelayDestory::StartDelayDestory(float seconds) { StartRoutine(EndLater(ThisNode(), seconds)); }
