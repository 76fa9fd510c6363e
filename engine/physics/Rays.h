// Rays: where a ray meets a single shape.
#pragma once

#include "engine/physics/PlacedShape.h"

namespace engine {

struct RayMeeting {
    float part = 1; // of the way
    btVector3 normal{0, 0, 0};
};
// Whether it meets the shape before `nearest.part`, which then says where.
bool MeetsRay(const PlacedShape& shape, const btVector3& from, const btVector3& way,
              RayMeeting& nearest);

} // namespace engine
