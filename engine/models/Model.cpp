/*
 * Reads models from files and makes node trees of them. Load picks the reader by the file's
 * ending; both ways give a finished model or a failure, and the unfinished one is destroyed. Build
 * goes through the parts that the reader left and may be called again and again, as its nodes only
 * refer to the model's meshes and materials. Those end in Ending, so nodes in use need the model
 * alive.
 */
#include "engine/models/Model.h"

#include "engine/draw/MeshRenderer.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/models/ModelReader.h"
#include "engine/models/ObjReader.h"
#include "engine/scene/Assets.h"

namespace engine {

DESCRIBE(Model, Object)

Result<Ref<Model>> Model::Read(std::string_view bytes, std::string name, std::string_view folder) {
    // Keeps looking into `bytes`, but lives no longer than this call.
    GltfFile file(bytes, folder);
    return ModelReader::Make(file, std::move(name));
}

Result<Ref<Model>> Model::ReadObj(std::string_view text, std::string name) {
    auto model = Create<Model>();
    model->name_ = std::move(name);
    auto read = ObjReader(*model).Read(text);
    if (read)
        return model;
    DestroyNow(model);
    return Failure(read.error());
}

Result<Ref<Object>> Model::Load(const std::string& name, const ContentFile& file) {
    auto bytes = file.Read();
    if (!bytes)
        return Failure(bytes.error());
    // Files that this one names are looked for beside it: "models/a/girl.gltf" gives "models/a".
    std::size_t slash = file.name.rfind('/');
    auto model = file.name.ends_with(".obj")
                     ? ReadObj(*bytes, name)
                     : Read(*bytes, name, slash == name.npos ? "" : file.name.substr(0, slash));
    if (!model)
        return Failure(model.error());
    return *model;
}

bool Model::Exists(const std::string& name) {
    return Content::Find(name, {".glb", ".gltf"}).has_value();
}

// Parents stand before their children in `parts_`, so `nodes[part.parent]` is there already.
// Meshes come in a second round because a bone may be a part that stands later.
Ref<Node> Model::Build(const Ref<Node>& parent) const {
    std::vector<Ref<Node>> nodes;
    for (const Part& part : parts_) {
        auto node = Create<Node>(part.name, part.parent < 0 ? parent : nodes[part.parent]);
        node->SetLocalPosition(part.position);
        node->SetLocalRotation(part.rotation);
        node->SetLocalScale(part.scale);
        nodes.push_back(node);
    }
    for (std::size_t i = 0; i < parts_.size(); ++i)
        if (parts_[i].mesh)
            Dress(parts_[i], nodes, *nodes[i]);
    return nodes[0];
}

void Model::Dress(const Part& part, const std::vector<Ref<Node>>& nodes, Node& node) {
    // Blend shapes need the skinned renderer even where there are no bones.
    if (part.bones.empty() && part.mesh->BlendShapes().empty()) {
        auto renderer = node.Add<MeshRenderer>();
        renderer->SetMesh(part.mesh);
        renderer->SetMaterials(part.materials);
        return;
    }
    auto renderer = node.Add<SkinnedMeshRenderer>();
    renderer->SetMesh(part.mesh);
    renderer->SetMaterials(part.materials);
    std::vector<Ref<Node>> bones;
    // A bone that is missing keeps an empty place, as the mesh's weights go by position in this
    // list.
    for (int bone : part.bones)
        bones.push_back(bone < 0 ? Ref<Node>() : nodes[bone]);
    renderer->SetBones(std::move(bones));
    // The file may give more weights than the mesh has shapes, or fewer.
    std::size_t shapes = std::min(part.blendWeights.size(), part.mesh->BlendShapes().size());
    for (std::size_t shape = 0; shape < shapes; ++shape)
        renderer->SetBlendWeight(int(shape), part.blendWeights[shape]);
}

void Model::Ending() {
    for (const auto& mesh : meshes_)
        DestroyNow(mesh);
    for (const auto& material : materials_)
        DestroyNow(material);
    for (const auto& texture : textures_)
        DestroyNow(texture);
}

// Of several clips with one name the first is found.
Shared<Clip> Model::FindClip(std::string_view name) const {
    auto found = std::ranges::find(clips_, name, [](const auto& clip) { return clip->name; });
    return found == clips_.end() ? nullptr : *found;
}

Result<Shared<Clip>> FindClip(std::string_view name) {
    auto model = FindAsset<Model>(name);
    if (!model)
        return Failure(model.error());
    if ((*model)->Clips().empty())
        return Failure("the model \"" + std::string(name) + "\" has no clip");
    return (*model)->Clips()[0];
}

} // namespace engine
