// MeshRay: where a ray meets the front of a mesh, for what a finger points at without a collider.
#pragma once

#include "engine/draw/Mesh.h"
#include "engine/math/Ray.h"

#include <optional>

namespace engine {

struct MeshHit {
    float distance; // from the ray's origin, in the world
    int subMesh, triangle;
};

std::optional<MeshHit> CastRay(const Ray& ray, const Mesh& mesh, const Matrix4& toWorld);

} // namespace engine
