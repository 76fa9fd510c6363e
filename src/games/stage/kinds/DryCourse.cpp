/*
 * Strips the pools below a stage but leaves their nodes standing, on layer 0.
 */
#include "games/stage/kinds/DryCourse.h"

#include "components/motion/SwPool.h"

void DryCourse(Node& stage) {
    for (const auto& pool : stage.GetAllBelow<SwPool>()) {
        pool->ThisNode().SetLayer(0);
        Destroy(pool);
    }
}
