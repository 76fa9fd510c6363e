/*
 * Waits in real time, through a routine wrapped in engine::Resting, and then destroys the node.
 */
#include "games/framework/PrefabDes.h"

#include "engine/scene/Resting.h"

DESCRIBE(PrefabDes, Behaviour)

static Routine IEDes(Node& node, float seconds) {
    co_await RealSeconds(seconds);
    Destroy(&node);
}

void PrefabDes::SetTime(float seconds) {
    StartRoutine(engine::Resting(IEDes(ThisNode(), seconds)));
}
