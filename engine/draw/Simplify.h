// Simplify: the shape of a mesh with fewer triangles, for what is small in a picture. Part of meshes.
#pragma once

#include "engine/math/Colour.h"
#include "engine/math/Vector.h"

#include <cstdint>
#include <vector>

namespace engine {

using Triangles = std::vector<std::uint32_t>; // three numbers of points each

struct SimpleShape {
    struct Point {
        std::uint32_t from; // the mesh's point that it stands on
        Vector3 normal;
    };
    float error = 0;              // how far its surface may be from the true one
    bool isForShadows = false;    // its colours are others
    std::vector<Point> points;    // that it needs besides the mesh's, and counted after those
    std::vector<Triangles> parts; // one for each that was given
};

// The finest first, then one for shadows alone; those that would save little are left out. There is a
// normal for each point, and a colour or no colours at all.
std::vector<SimpleShape> Simplify(const std::vector<Vector3>& points,
                                  const std::vector<Vector3>& normals,
                                  const std::vector<Colour>& colours,
                                  const std::vector<Triangles>& parts,
                                  const std::vector<float>& errors, float shadowError);

} // namespace engine
