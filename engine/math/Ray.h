// Ray: a straight line from a point in one direction, whose length is 1.
#pragma once

#include "engine/math/Vector.h"

namespace engine {

struct Ray {
    Vector3 origin, direction;
    constexpr Vector3 At(float distance) const { return origin + direction * distance; }
};

} // namespace engine
