/*
 * Makes a model from a parsed glTF file. Read first lays out the nodes of one scene as parts,
 * parents first, and notes each node's part and path. Meshes follow, whose joints need the parts,
 * and then clips, which need the paths. Meshes, materials and textures gather in the reader and go
 * to the model at the end. Mistakes collect in the file, and Make gives a failure if there is one.
 */
#include "engine/models/ModelReader.h"

#include "engine/models/ClipReader.h"
#include "engine/models/Conversions.h"
#include "engine/models/MeshReader.h"

namespace engine {

Result<Ref<Model>> ModelReader::Make(GltfFile& file, std::string name) {
    auto model = Create<Model>();
    model->name_ = std::move(name);
    // The file may have failed before, while it was parsed.
    if (file.Mistake().empty())
        ModelReader(file, *model).Read();
    if (file.Mistake().empty())
        return model;
    DestroyNow(model);
    return Failure(file.Mistake());
}

void ModelReader::Read() {
    const Json& root = file_.Root();
    const Json& scene = file_.Entry("scenes", root.Has("scene") ? root["scene"] : Json(0));
    const Json& tops = scene["nodes"];
    // No top node at all gets a holder too, so a model has at least one part. "models/avatar/girl"
    // names it "girl"; a name without a slash is taken whole.
    bool hasHolder = tops.Size() != 1;
    if (hasHolder)
        model_.parts_.emplace_back().name = model_.name_.substr(model_.name_.rfind('/') + 1);
    for (const Json& top : tops.Items())
        AddNode(top, hasHolder ? 0 : -1, "", 0);
    if (!file_.Mistake().empty())
        return;
    for (auto [number, part] : parts_)
        if (const Json& node = file_.Entry("nodes", number); node.Has("mesh"))
            AddMesh(node, model_.parts_[part]);
    for (const Json& animation : root["animations"].Items())
        if (file_.Mistake().empty())
            model_.clips_.push_back(ClipReader(file_, paths_).Read(animation));

    // Done even after a mistake in a mesh or clip: what was made by then belongs to the model and
    // ends with it when Make destroys it.
    for (const auto& [key, mesh] : meshes_)
        model_.meshes_.push_back(mesh);
    for (const auto& [number, material] : materials_.materials)
        model_.materials_.push_back(material);
    for (const auto& [number, texture] : materials_.textures)
        model_.textures_.push_back(texture);
}

void ModelReader::AddNode(const Json& number, int parent, const std::string& path, int depth) {
    constexpr int deepest = 200; // trees are walked by functions that call themselves
    const Json& node = file_.Entry("nodes", number);
    // A node that is met twice, in a circle or under two parents, is already in `parts_`, and so
    // is refused.
    if (depth > deepest || !parts_.emplace(number.AsLong(), int(model_.parts_.size())).second)
        return file_.Fail("its nodes are no tree");
    int index = int(model_.parts_.size());
    // Not to be used once children are added below: the list may move as it grows.
    Model::Part& part = model_.parts_.emplace_back();
    part.name = Replace(node["name"].AsText(), "/", "_"); // "/" separates the names in paths
    part.parent = parent;
    ReadPlace(node, part);
    // The node that Build gives has the empty path and its children begin with their own names:
    // "arm", then "arm/hand".
    std::string own = parent < 0 ? "" : path.empty() ? part.name : path + "/" + part.name;
    paths_[number.AsLong()] = own;
    for (const Json& child : node["children"].Items())
        AddNode(child, index, own, depth + 1);
}

void ModelReader::ReadPlace(const Json& node, Model::Part& part) {
    // Works on the value as a row of floats. What the file leaves out keeps the number it had in
    // `value`.
    auto read = [&](const char* name, auto value, int parts) {
        float numbers[16];
        std::memcpy(numbers, &value, sizeof value);
        for (int i = 0; i < parts && node[name].IsArray(); ++i)
            numbers[i] = node[name][i].AsFloat(numbers[i]);
        for (int i = 0; i < parts; ++i)
            if (!(std::abs(numbers[i]) < 1e9f))
                file_.Fail("a node stands beyond all bounds");
        std::memcpy(&value, numbers, sizeof value);
        return value;
    };
    if (node.Has("matrix")) {
        Matrix4 place = Mirrored(read("matrix", Matrix4(), 16));
        part.position = place.Position();
        part.rotation = place.Rotation();
        part.scale = place.Scale();
        const float* m = place.m;
        // Below zero when the matrix mirrors, as with the axes (-1,0,0), (0,1,0), (0,0,1), which
        // give -1. The x scale takes the sign.
        if (Vector3::Dot(Vector3::Cross({m[0], m[1], m[2]}, {m[4], m[5], m[6]}),
                         {m[8], m[9], m[10]}) < 0)
            part.scale.x *= -1;
        return;
    }
    part.position = Mirrored(read("translation", Vector3(), 3));
    part.rotation = Mirrored(read("rotation", Quaternion(), 4)).Normalised();
    // Needs no mirroring: a stretch along x is the same to the left and to the right.
    part.scale = read("scale", Vector3(1, 1, 1), 3);
}

void ModelReader::AddMesh(const Json& node, Model::Part& part) {
    static const Json none;
    const Json& mesh = file_.Entry("meshes", node["mesh"]);
    const Json& skin = node.Has("skin") ? file_.Entry("skins", node["skin"]) : none;
    // By mesh and skin together, because bone numbers and bind poses in a mesh belong to its skin.
    // One mesh under two skins is made twice.
    Ref<Mesh>& made = meshes_[{node["mesh"].AsLong(), node["skin"].AsLong(-1)}];
    if (!made)
        made = MeshReader(file_).Read(mesh, skin);
    if (std::string mistake = made->Mistake(); !mistake.empty())
        file_.Fail(mistake);
    part.mesh = made;
    for (const Json& material : MeshReader::MaterialsOf(mesh))
        part.materials.push_back(materials_.Find(material));
    for (const Json& joint : skin["joints"].Items()) {
        // A joint outside the scene that was read has no part. It stays in the list as -1, so the
        // bones after it keep their numbers.
        auto bone = parts_.find(joint.AsLong(-1));
        part.bones.push_back(bone == parts_.end() ? -1 : bone->second);
    }
    // The node's own weights go before those of the mesh. The file counts to 1 and ours to 100:
    // 0.5 becomes 50.
    const Json& weights = node.Has("weights") ? node["weights"] : mesh["weights"];
    for (const Json& weight : weights.Items())
        part.blendWeights.push_back(weight.AsFloat() * 100);
}

} // namespace engine
