/*
 * Finds the point behind a door by its endpos node.
 */
#include "scene/RefreshSceneDoor.h"

DESCRIBE(RefreshSceneDoor, Behaviour)

Vector3 RefreshSceneDoor::GetEndPos() const {
    auto end = Door().Find("endpos");
    return end ? end->Position() : Door().Position();
}
