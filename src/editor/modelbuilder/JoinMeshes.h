// JoinMeshes: one mesh of what several renderers show, each of their sub-meshes with its material, as it all stands in the
// world. Sub-meshes without triangles are left out: files of models can't keep them.
#pragma once

namespace engine {
class Material;
class Mesh;
class MeshRenderer;
} // namespace engine

Ref<engine::Mesh> JoinMeshes(
    const std::vector<Ref<engine::MeshRenderer>>& parts,
    std::vector<Ref<engine::Material>>& materials); // those that belong to it
