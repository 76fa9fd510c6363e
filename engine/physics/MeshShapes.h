// MeshShapes: shapes in the form of a mesh. Colliders of the same mesh share what is costly.
#pragma once

#include "engine/math/Vector.h"

#include <memory>

class btCollisionShape;

namespace engine {

class Mesh;

// None for an empty or wrong mesh.
std::unique_ptr<btCollisionShape> MakeMeshShape(const Mesh& mesh, Vector3 scale);
std::unique_ptr<btCollisionShape> MakeHullShape(const Mesh& mesh, Vector3 scale);

} // namespace engine
