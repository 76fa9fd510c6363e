/*
 * Works on the meshes and materials below a node. On creation it merges the submeshes below its
 * own node into one mesh, which is drawn and collided with in place of the separate ones. The
 * other methods put another shader on copies of materials through ChangeShader, either whatever
 * shader they had or only where it was the Standard one.
 */
#include "scene/transitions/SceneChangeShader.h"

#include "engine/draw/CombineMeshes.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/physics/MeshCollider.h"
#include "engine/scene/Assets.h"

#include <unordered_map>

DESCRIBE(SceneChangeShader, Behaviour, FIELDS(changeMat))

using engine::Material, engine::MeshRenderer;

void SceneChangeShader::Created() {
    std::vector<engine::MeshPart> parts;
    std::vector<Ref<Material>> materials;
    // Brings world positions into this node's space: with the node at x = 10, unturned and
    // unscaled, a part at x = 12 lands at 2.
    auto toHere = ThisNode().ToWorld().Inverse();
    for (const auto& renderer : ThisNode().GetAllBelow<MeshRenderer>()) {
        auto mesh = renderer->GetMesh();
        for (int i = 0; mesh && i < mesh->SubMeshCount(); ++i) {
            parts.push_back({mesh, i, toHere * renderer->ThisNode().ToWorld()});
            // Pushed in step with `parts`, so that the material at an index belongs to the part at
            // the same index.
            materials.push_back(renderer->GetMaterial(i));
        }
        renderer->SetEnabled(false);
    }
    if (parts.empty())
        return;
    auto combined = CombineMeshes("Combined", parts);
    auto renderer = ThisNode().GetOrAdd<MeshRenderer>();
    renderer->SetMesh(combined);
    renderer->SetMaterials(materials);
    renderer->SetEnabled(true);
    ThisNode().GetOrAdd<engine::MeshCollider>()->SetMesh(combined);
}

// Materials that several things share stay shared, so that they are drawn together.
static void ChangeShader(Node& go, const Ref<engine::Shader>& to, std::string_view only = {}) {
    std::unordered_map<Ref<Material>, Ref<Material>> changed;
    for (const auto& renderer : go.GetAllBelow<MeshRenderer>()) {
        auto materials = renderer->Materials();
        for (auto& material : materials) {
            if (!material || !material->GetShader() ||
                (!only.empty() && material->GetShader()->Name() != only))
                continue;
            // Ten renderers with one material get one copy between them. The map lasts for a
            // single call, so the next call makes copies of its own.
            auto& copy = changed[material];
            if (!copy) {
                copy = material->Copy();
                copy->SetShader(to);
            }
            material = copy;
        }
        renderer->SetMaterials(materials);
    }
}

constexpr const char* Standard = "surface";

void SceneChangeShader::ChangeMatToStandard(const Ref<Node>& go) {
    Log::Info("ChangeMatToStandard :" + go->Name());
    ChangeShader(*go, engine::Shader::Find(Standard));
}

void SceneChangeShader::UpdateXuhuaShader(const Ref<Node>& go) {
    // Kept once it is found. A failed search leaves it null, and the next call tries again.
    if (!changeMat)
        changeMat = engine::FindAsset<Material>("Charactor/Player/DitherFade").value_or(nullptr);
    if (!changeMat)
        return Log::Warning("no mat");
    ChangeShader(*go, changeMat->GetShader(), Standard);
}
