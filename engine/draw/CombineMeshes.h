// CombineMeshes: makes one mesh of many, such as a body of the parts that are worn.
//
//   auto body = CombineMeshes("body", {{top}, {trousers}}, {.subMeshes = Combined::SubMeshes::Keep});
#pragma once

#include "engine/draw/Mesh.h"

namespace engine {

struct MeshPart {
    Ref<Mesh> mesh;
    int subMesh = 0;
    Matrix4 place{}; // in the new mesh
};

struct Combined {
    // Keep: each part stays a sub-mesh with a material of its own.
    enum class SubMeshes { Keep, Merge } subMeshes = SubMeshes::Keep;
    // What the new mesh's bind poses are, one after the other, and so what its renderer's bones
    // must be: those of each part, or those of each mesh whatever number of its sub-meshes follow
    // one another, or those of the first one, when all hang on the same bones.
    enum class BindPoses { EachPart, EachMesh, First } bindPoses = BindPoses::EachPart;
};

// Parts without a mesh, or without that sub-mesh, are left out. Blend shapes of the same name
// become one.
Ref<Mesh> CombineMeshes(std::string name, const std::vector<MeshPart>& parts, Combined how = {});

} // namespace engine
