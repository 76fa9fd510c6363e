/*
 * Copies an avatar's data together with its parts.
 */
#include "avatar/record/RoleCustomData.h"

namespace VantaClient {

DESCRIBE(RoleCustomData, Record)

Shared<RoleCustomData> RoleCustomData::Copy() const {
    auto copy = Create<RoleCustomData>(*this);
    // The copied maps still point to the same parts; shaping one avatar would shape both.
    for (auto* list : {&copy->bodyList, &copy->faceList})
        for (auto& [id, part] : *list)
            part = part->Copy();
    return copy;
}

} // namespace VantaClient
