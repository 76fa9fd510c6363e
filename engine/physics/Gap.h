// Gap: how near two shapes are.
#pragma once

#include "engine/physics/Bullet.h"

namespace engine {

struct Gap {
    float distance;   // below 0 when they overlap
    btVector3 normal; // from the other one to the first
    btVector3 point;  // on the other one
};

using Triangle = std::array<btVector3, 3>; // in the world

// False when the library finds no answer, as for shapes without any size.
bool FindGap(const btConvexShape& shape, const btTransform& place, const btConvexShape& other,
             const btTransform& otherPlace, Gap& gap);
bool FindGap(const btConvexShape& shape, const btTransform& place, const Triangle& triangle,
             Gap& gap);

// A quick answer for balls and capsules: whether such a move can't bring it that near to the triangle.
bool IsOutOfReach(const btConvexShape& shape, const btTransform& place, const Triangle& triangle,
                  const btVector3& way, float gap);

} // namespace engine
