// Shapes: what models are built from. Each stands on its origin's level, about 1 m large, with flat faces, normals and
// texture coordinates.
#pragma once

#include "engine/base/Enum.h"
#include "engine/draw/Mesh.h"

namespace engine {

ENUM(ShapeKind, Cube, Stair, CurvedStair, Prism, Cylinder, Plane, Door, Pipe, Cone, Sprite, Arch,
     Sphere, Torus)

Ref<Mesh> MakeShape(ShapeKind kind);

} // namespace engine
