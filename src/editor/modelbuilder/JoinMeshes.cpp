/*
 * Gathers each sub-mesh that has triangles, with its renderer's place in the world, and has them
 * combined into one mesh; `materials` grows in step, so its entry n belongs to piece n.
 */
#include "editor/modelbuilder/JoinMeshes.h"

#include "engine/draw/CombineMeshes.h"
#include "engine/draw/MeshRenderer.h"

using engine::Material, engine::Mesh;

Ref<Mesh> JoinMeshes(const std::vector<Ref<engine::MeshRenderer>>& parts,
                     std::vector<Ref<Material>>& materials) {
    materials.clear();
    std::vector<engine::MeshPart> pieces;
    for (const auto& part : parts) {
        auto mesh = part->GetMesh();
        for (int i = 0; mesh && mesh->Mistake().empty() && i < mesh->SubMeshCount(); ++i)
            if (!mesh->Triangles(i).empty()) {
                pieces.push_back({mesh, i, part->ThisNode().ToWorld()});
                auto material = part->GetMaterial(i);
                // A slot without a material gets one too, or the materials after it would slip to
                // the wrong sub-mesh.
                materials.push_back(material ? material : Create<Material>("stylised"));
            }
    }
    return engine::CombineMeshes("model", pieces);
}
