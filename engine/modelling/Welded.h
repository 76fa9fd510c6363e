// Welded: which points of a mesh stand in one place. Part of the modelling.
#pragma once

#include "engine/math/Vector.h"

#include <vector>

namespace engine {

// For each point the number of its place; places are counted in the order in which they come.
std::vector<int> Welded(const std::vector<Vector3>& points);

constexpr float SoftAngle =
    0.77f; // faces that meet at less than 40 degrees look round (its cosine)

} // namespace engine
