// One mesh of many: bodies as they are seen from afar, of the parts that their models have for it.
#include "avatar/body/CombineSkinMesh.h"
#include "engine/draw/CombineMeshes.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/gfx/Texture.h"
#include "engine/models/Model.h"

#include <algorithm>

namespace VantaClient {

using engine::Material, engine::SkinnedMeshRenderer;

// Each part has a copy of its material.
static bool LooksAlike(const Ref<Material>& one, const Ref<Material>& other) {
    // The copies are different objects, so name and base texture decide. Other properties aren't
    // compared: parts that differ just in those are drawn with the material met first.
    return one == other || (one && other && one->Name() == other->Name() &&
                            one->GetTexture("_BaseMap") == other->GetTexture("_BaseMap"));
}

// As those of one model do.
static bool HangOnTheSameBones(const List<Ref<SkinnedMeshRenderer>>& parts) {
    auto isSame = [](const engine::Matrix4& one, const engine::Matrix4& other) {
        return std::ranges::equal(one.m, other.m);
    };
    // The first part is compared with itself first, so a missing mesh there ends the test before
    // its bind poses are read for another part. The numbers must be exactly equal.
    return std::ranges::all_of(parts, [&](const auto& part) {
        return part->GetMesh() && part->Bones().size() == parts[0]->Bones().size() &&
               std::ranges::equal(part->GetMesh()->BindPoses(), parts[0]->GetMesh()->BindPoses(),
                                  isSame);
    });
}

// What is of one material is drawn at once.
Ref<SkinnedMeshRenderer> CombineSkinMesh::Merge(const List<Ref<SkinnedMeshRenderer>>& parts,
                                                Node& holder, const std::string& cacheKey) {
    static PerWorld<std::map<std::string, Ref<engine::Mesh>>> merged; // of bodies that are alike
    struct Layer {
        std::vector<engine::MeshPart> meshes;
        std::vector<Ref<Node>> bones;
    };
    std::vector<Layer> layers;
    std::vector<Ref<Material>> materials;
    // Bodies of the same parts can still differ in how materials fall together. Two meshes that
    // share one add " 0 0", two that don't add " 0 1", and so they get different merged meshes.
    std::string key = cacheKey; // with the layer of each mesh
    for (const auto& part : parts)
        for (int i = 0; part->GetMesh() && i < part->GetMesh()->SubMeshCount(); ++i) {
            auto material = part->GetMaterial(i);
            auto same = std::ranges::find_if(
                materials, [&](const auto& known) { return LooksAlike(known, material); });
            std::size_t layer = same - materials.begin();
            if (same == materials.end()) {
                materials.push_back(material);
                layers.emplace_back();
            }
            key += Format(" {0}", layer);
            layers[layer].meshes.push_back({part->GetMesh(), i});
            // Bones are added once for each submesh, not once for each part, to stay in step with
            // the entries of `meshes`.
            for (const auto& bone : part->Bones())
                layers[layer].bones.push_back(FindBone(bone));
        }
    std::vector<Ref<Node>> bones;
    for (const Layer& layer : layers)
        bones.insert(bones.end(), layer.bones.begin(), layer.bones.end());
    using enum engine::Combined::BindPoses;
    // With equal bind poses one set of bones serves all parts: three parts of one submesh and 60
    // bones give 180 entries, cut to the first 60. Otherwise each part keeps its own set, and the
    // full list is needed.
    auto bound = HangOnTheSameBones(parts) ? First : EachPart;
    if (bound == First && !parts.empty())
        bones.resize(parts[0]->Bones().size());

    Ref<engine::Mesh> mesh = cacheKey.empty() ? nullptr : (*merged)[key];
    // Merged in two steps: first the meshes of each layer into one, then the layers together, in
    // the order of `materials`. The meshes of the first step are of no use after that and are
    // destroyed here.
    if (!mesh) {
        std::vector<engine::MeshPart> whole;
        for (const Layer& layer : layers)
            whole.push_back({engine::CombineMeshes("layer", layer.meshes,
                                                   {engine::Combined::SubMeshes::Merge, bound})});
        mesh = engine::CombineMeshes("newbody", whole, {.bindPoses = bound});
        for (const auto& layer : whole)
            Destroy(layer.mesh);
    }
    if (!cacheKey.empty())
        (*merged)[key] = mesh;
    auto renderer = holder.GetOrAdd<SkinnedMeshRenderer>();
    renderer->SetMesh(mesh);
    // Set even when the mesh comes from `merged`: the mesh is shared among bodies, but the bones
    // are those of this one.
    renderer->SetBones(std::move(bones));
    renderer->SetMaterials(std::move(materials));
    return renderer;
}

Ref<Node> CombineSkinMesh::FarBody(int lodlevel) {
    std::string name = Format("lod{0}", lodlevel);
    Ref<Node> holder = ThisNode().Find(name);
    // Levels count from 1: lod1 is built from far[0]. The name given here is what the search above
    // finds on the next call, so a level is built once. Past the last level the result is none.
    if (!holder && lodlevel <= int(far.size())) {
        holder = far[lodlevel - 1]->Build(&ThisNode());
        holder->SetName(name);
        Adopt(holder);
    }
    return holder;
}

Ref<SkinnedMeshRenderer> CombineSkinMesh::CombineSkinnedMeshRender(const Ref<Node>& holder,
                                                                   int gender, int lodlevel) {
    List<Ref<SkinnedMeshRenderer>> parts;
    std::string kind = Format("{0} {1}", gender, lodlevel);
    // Inactive renderers are looked at too, because an earlier call switched off those it merged.
    // Whether a part counts is read from the child itself.
    for (Node* child : holder->Children())
        if (auto renderer = child->GetBelow<SkinnedMeshRenderer>(Inactive::Include);
            renderer && child->IsSwitchedOn()) {
            parts.push_back(renderer);
            kind += " " + child->Name();
        }
    auto body = Merge(parts, *holder, kind);
    for (const auto& part : parts) // a part may be hidden by one look and not by the next
        part->ThisNode().SetActive(false);
    return body;
}

Ref<SkinnedMeshRenderer> CombineSkinMesh::CombineMesh() {
    List<Ref<SkinnedMeshRenderer>> parts;
    // The merged renderer sits on this very node; taken along, an earlier result would be merged
    // into the new one.
    for (const auto& renderer : ThisNode().GetAllBelow<SkinnedMeshRenderer>())
        if (&renderer->ThisNode() != &ThisNode())
            parts.push_back(renderer);
    // The empty key keeps this mesh out of `merged`, so each call builds a new one.
    auto body = Merge(parts, ThisNode(), "");
    for (const auto& part : parts)
        part->ThisNode().SetActive(false);
    return body;
}

} // namespace VantaClient
