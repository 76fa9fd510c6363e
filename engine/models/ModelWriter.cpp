/*
 * Turns a node tree into the bytes of a binary glTF file. Number walks the tree first, because
 * children and bones are named by number, and then NodeOf writes each node with its mesh, skin,
 * materials and pictures. Entries gather in lists_ and raw numbers in data_; whatever adds an
 * entry hands back its index, by which other entries refer to it. Meshes, materials and textures
 * are remembered by id, so sharing them costs no second copy. A mistake doesn't stop the walk: it
 * is kept in mistake_, and Write returns it in place of the file.
 */
#include "engine/models/ModelWriter.h"

#include "engine/base/Numbers.h"
#include "engine/data/Json.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/gfx/TextureImage.h"
#include "engine/models/Conversions.h"

#include <map>

namespace engine {

namespace {

class ModelWriter {
public:
    Result<std::string> Write(Node& top);

private:
    void Number(Node& node);
    Json NodeOf(Node& node);
    int MeshOf(const Mesh& mesh, const std::vector<Ref<Material>>& materials);
    Json ShapeOf(const BlendShape& shape, std::size_t points);
    int SkinOf(const SkinnedMeshRenderer& renderer);
    int MaterialOf(const Ref<Material>& material);
    Json TextureOf(const Ref<Texture>& texture);

    // The number of the new entry.
    int Add(const std::string& list, Json entry) {
        lists_[list].Append(std::move(entry));
        return int(lists_[list].Size()) - 1;
    }
    int AddBytes(std::string_view bytes);
    template <class T>
    int AddNumbers(const std::vector<T>& list, const char* type);

    // The keys are the names that the lists bear at the top of the file, as Write copies them over
    // unchanged.
    std::map<std::string, Json> lists_;
    std::vector<Node*> nodes_;
    // A node's number is its index in nodes_, and so in the file's "nodes" too.
    std::map<const Node*, int> numbers_;
    std::map<std::pair<ObjectId, std::vector<ObjectId>>, int> meshes_; // with their materials
    std::map<ObjectId, int> materials_, textures_;
    // The length of data_ stays a multiple of four, which keeps the start of each view aligned.
    std::string data_, mistake_;
};

// Reads `count` floats in a row from the first one's address, so the members behind it must lie
// next to each other, as x, y and z do.
Json NumbersOf(const float* numbers, int count) {
    Json list = Json::Array();
    for (int i = 0; i < count; ++i)
        list.Append(numbers[i]);
    return list;
}

Result<std::string> ModelWriter::Write(Node& top) {
    // All numbers must stand before the first NodeOf, since a skin may name a bone that comes
    // later in the tree.
    Number(top);
    for (Node* node : nodes_)
        Add("nodes", NodeOf(*node));
    if (!mistake_.empty())
        return Failure(mistake_);
    Json root = Json::Object({{"asset", Json::Object({{"version", "2.0"}})}, {"scene", 0}});
    root.Set("scenes", Json::Array({Json::Object({{"nodes", Json::Array({0})}})}));
    // A list exists only once something was added to it, so the file gets no empty ones, which
    // glTF forbids.
    for (auto& [name, list] : lists_)
        root.Set(name, std::move(list));
    if (!data_.empty())
        root.Set("buffers", Json::Array({Json::Object({{"byteLength", data_.size()}})}));

    // The JSON chunk must end on a multiple of four and is filled up with spaces, which JSON
    // ignores: 101 characters become 104.
    std::string text = root.Write();
    text.resize((text.size() + 3) / 4 * 4, ' ');
    // Four raw bytes in the machine's own order; glTF wants them little-endian.
    auto number = [](std::size_t n) {
        auto small = std::uint32_t(n);
        return std::string(reinterpret_cast<const char*>(&small), sizeof small);
    };
    // The 28 are the file's header of 12 bytes and the two chunks' headers of 8 each. With 104
    // bytes of text and 8 of data the whole file is 140 long.
    std::string file = "glTF" + number(2) + number(28 + text.size() + data_.size());
    file += number(text.size()) + "JSON" + text;
    // The length is given because the tag's last byte is a zero, at which a plain C string would
    // end.
    return file + number(data_.size()) + std::string("BIN\0", 4) + data_;
}

// Parents come before their children, so the top node gets 0, the number that Write gives as the
// scene's only root.
void ModelWriter::Number(Node& node) {
    numbers_[&node] = int(nodes_.size());
    nodes_.push_back(&node);
    for (Node* child : node.Children())
        Number(*child);
}

Json ModelWriter::NodeOf(Node& node) {
    // The place and the turn are mirrored into glTF's space, while the scale goes out as it is.
    Vector3 place = Mirrored(node.LocalPosition()), scale = node.LocalScale();
    Quaternion turn = Mirrored(node.LocalRotation());
    Json json = Json::Object({{"name", node.Name()},
                              {"translation", NumbersOf(&place.x, 3)},
                              {"rotation", NumbersOf(&turn.x, 4)},
                              {"scale", NumbersOf(&scale.x, 3)}});
    Json children = Json::Array();
    for (const Node* child : node.Children())
        children.Append(numbers_[child]);
    // Left out when empty, as glTF wants at least one entry in a list of children.
    if (children.Size())
        json.Set("children", std::move(children));
    if (auto renderer = node.Get<MeshRenderer>(); renderer && renderer->GetMesh())
        json.Set("mesh", MeshOf(*renderer->GetMesh(), renderer->Materials()));
    auto skin = node.Get<SkinnedMeshRenderer>();
    if (!skin || !skin->GetMesh())
        return json;
    json.Set("mesh", MeshOf(*skin->GetMesh(), skin->Materials()));
    // A mesh may have blend shapes and no bones; it then gets weights but no skin.
    if (!skin->GetMesh()->BindPoses().empty())
        json.Set("skin", SkinOf(*skin));
    Json weights = Json::Array();
    // A full weight is 100 here and 1 in the file.
    for (std::size_t i = 0; i < skin->GetMesh()->BlendShapes().size(); ++i)
        weights.Append(skin->BlendWeight(int(i)) / 100);
    if (weights.Size())
        json.Set("weights", weights);
    return json;
}

// -- Numbers -----------------------------------------------------------------------------------------

int ModelWriter::AddBytes(std::string_view bytes) {
    // The view is made before the bytes are added, so its offset is where they will start. Its
    // length leaves out the padding: 6 bytes are told as 6, though data_ grows by 8.
    Json view =
        Json::Object({{"buffer", 0}, {"byteOffset", data_.size()}, {"byteLength", bytes.size()}});
    data_ += bytes;
    data_.resize((data_.size() + 3) / 4 * 4);
    return Add("bufferViews", std::move(view));
}

template <class T>
int ModelWriter::AddNumbers(const std::vector<T>& list, const char* type) {
    // These are glTF's numbers for the component types. Whatever isn't one of the two whole-number
    // types below counts as floats, so a new T made of anything else needs its own case.
    constexpr int floats = 5126, whole = 5125, shorts = 5123;
    int component = std::is_same_v<T, std::uint32_t>                  ? whole
                    : std::is_same_v<T, std::array<std::uint16_t, 4>> ? shorts
                                                                      : floats;
    // The elements are copied as they lie in memory, so T must hold its numbers without gaps.
    // "count" tells elements, not single numbers: four VEC3 take 48 bytes and count as 4.
    int view = AddBytes({reinterpret_cast<const char*>(list.data()), list.size() * sizeof(T)});
    Json accessor = Json::Object({{"bufferView", view},
                                  {"componentType", component},
                                  {"count", list.size()},
                                  {"type", type}});
    // Only the type is looked at, so normals and the moves of blend shapes get bounds as well.
    if constexpr (std::is_same_v<T, Vector3>) // other tools ask for the bounds of places
        if (!list.empty()) {
            Box bounds;
            for (Vector3 place : list)
                bounds.Add(place);
            accessor.Set("min", NumbersOf(&bounds.low.x, 3));
            accessor.Set("max", NumbersOf(&bounds.high.x, 3));
        }
    return Add("accessors", std::move(accessor));
}

// -- Meshes ------------------------------------------------------------------------------------------

static std::vector<Vector3> AllMirrored(std::vector<Vector3> list) {
    // The list came by value, so the mesh keeps its own points as they were.
    for (Vector3& v : list)
        v = Mirrored(v);
    return list;
}

// In glTF the materials belong to the mesh, not to the node. The same mesh under two sets of
// materials therefore becomes two entries, and the key holds the ids of both, in order.
int ModelWriter::MeshOf(const Mesh& mesh, const std::vector<Ref<Material>>& materials) {
    std::vector<ObjectId> ids;
    for (const auto& material : materials)
        ids.push_back(material.Id());
    // The 0 only holds the place until the number is known at the end. The iterator stays good
    // meanwhile, as a std::map doesn't move its entries.
    auto [known, isNew] = meshes_.try_emplace({mesh.Id(), ids}, 0);
    if (!isNew)
        return known->second;
    if (std::string mistake = mesh.Mistake(); !mistake.empty())
        mistake_ = mesh.Name() + ": " + mistake;

    Json attributes = Json::Object({{"POSITION", AddNumbers(AllMirrored(mesh.Points()), "VEC3")}});
    if (!mesh.Normals().empty())
        attributes.Set("NORMAL", AddNumbers(AllMirrored(mesh.Normals()), "VEC3"));
    // The second coordinate counts from the opposite edge in glTF, so 0.25 becomes 0.75. A channel
    // without coordinates gets no attribute.
    for (int channel : {0, 1})
        if (std::vector<Vector2> uvs = mesh.Uvs(channel); !uvs.empty()) {
            for (Vector2& uv : uvs)
                uv.y = 1 - uv.y;
            attributes.Set("TEXCOORD_" + ToText(channel), AddNumbers(uvs, "VEC2"));
        }
    if (!mesh.Colours().empty())
        attributes.Set("COLOR_0", AddNumbers(mesh.Colours(), "VEC4"));
    // Bones and weights lie together for each point here, but are two attributes there, so they
    // are split into two lists of the same order.
    if (!mesh.Weights().empty()) {
        std::vector<std::array<std::uint16_t, 4>> bones;
        std::vector<std::array<float, 4>> weights;
        for (const BoneWeights& point : mesh.Weights()) {
            bones.push_back(point.bones);
            weights.push_back(point.weights);
        }
        attributes.Set("JOINTS_0", AddNumbers(bones, "VEC4"));
        attributes.Set("WEIGHTS_0", AddNumbers(weights, "VEC4"));
    }
    // The shapes are written once and named by each primitive, as glTF asks that all primitives of
    // a mesh have the same targets.
    Json targets = Json::Array(), names = Json::Array();
    for (const BlendShape& shape : mesh.BlendShapes()) {
        targets.Append(ShapeOf(shape, mesh.Points().size()));
        names.Append(shape.name);
    }

    Json primitives = Json::Array();
    // Each part of the mesh becomes a primitive with its own indices, while all share the
    // attributes written above.
    for (int i = 0; i < mesh.SubMeshCount(); ++i) {
        std::vector<std::uint32_t> triangles = mesh.Triangles(i);
        // Mirroring the points turns each triangle's front to the back, and swapping two corners
        // turns it round again: 0, 1, 2 becomes 0, 2, 1.
        for (std::size_t corner = 0; corner + 2 < triangles.size(); corner += 3)
            std::swap(triangles[corner + 1],
                      triangles[corner + 2]); // theirs go the other way round
        Json primitive = Json::Object(
            {{"attributes", attributes}, {"indices", AddNumbers(triangles, "SCALAR")}});
        // With fewer materials than parts, the rest go without one, and readers use glTF's default
        // material.
        if (i < int(materials.size()) && materials[i])
            primitive.Set("material", MaterialOf(materials[i]));
        if (targets.Size())
            primitive.Set("targets", targets);
        primitives.Append(std::move(primitive));
    }
    Json json = Json::Object({{"name", mesh.Name()}, {"primitives", primitives}});
    // glTF has no place for the names of targets; "targetNames" in the extras is the custom that
    // many tools follow.
    if (names.Size())
        json.Set("extras", Json::Object({{"targetNames", names}}));
    return known->second = Add("meshes", std::move(json));
}

// A shape lists only the points that it moves, but a target needs an entry for each point of the
// mesh. If only point 5 of 8 moves, eight entries are written, and the seven others keep the value
// of a new Vector3.
Json ModelWriter::ShapeOf(const BlendShape& shape, std::size_t points) {
    auto all = [&](const std::vector<Vector3>& given) {
        std::vector<Vector3> list(points);
        for (std::size_t i = 0; i < given.size(); ++i)
            list[shape.points[i]] = Mirrored(given[i]);
        return AddNumbers(list, "VEC3");
    };
    Json target = Json::Object({{"POSITION", all(shape.moves)}});
    if (!shape.turns.empty())
        target.Set("NORMAL", all(shape.turns));
    return target;
}

// Joint i and matrix i belong together, so both lists follow the order of the bind poses. A bone
// that is missing or outside the written tree has no number and makes the whole file fail.
int ModelWriter::SkinOf(const SkinnedMeshRenderer& renderer) {
    std::vector<Matrix4> poses = renderer.GetMesh()->BindPoses();
    Json joints = Json::Array();
    for (std::size_t i = 0; i < poses.size(); ++i) {
        const Node* bone = i < renderer.Bones().size() ? renderer.Bones()[i].Get() : nullptr;
        if (!numbers_.contains(bone))
            mistake_ = "a bone of " + renderer.ThisNode().Name() + " isn't below the top node";
        joints.Append(numbers_[bone]);
        poses[i] = Mirrored(poses[i]);
    }
    int matrices = AddNumbers(poses, "MAT4");
    return Add("skins", Json::Object({{"joints", joints}, {"inverseBindMatrices", matrices}}));
}

// -- Materials ---------------------------------------------------------------------------------------

int ModelWriter::MaterialOf(const Ref<Material>& material) {
    auto [known, isNew] = materials_.try_emplace(material.Id(), 0);
    if (!isNew)
        return known->second;
    // glTF's factors are linear light, so red, green and blue are converted; alpha is no light and
    // stays.
    auto light = [](Colour c) { return Colour{ToLight(c.r), ToLight(c.g), ToLight(c.b), c.a}; };
    Colour colour = light(material->GetColour("_BaseColor"));
    // Roughness is the opposite of smoothness: 0.3 becomes 0.7.
    Json surface = Json::Object({{"baseColorFactor", NumbersOf(&colour.r, 4)},
                                 {"metallicFactor", material->GetFloat("_Metallic")},
                                 {"roughnessFactor", 1 - material->GetFloat("_Smoothness")}});
    if (Json picture = TextureOf(material->GetTexture("_BaseMap")); !picture.IsNull())
        surface.Set("baseColorTexture", picture);
    Json json = Json::Object({{"name", material->Name()}, {"pbrMetallicRoughness", surface}});
    if (Json bumps = TextureOf(material->GetTexture("_BumpMap")); !bumps.IsNull())
        json.Set("normalTexture", bumps);
    if (material->HasKeyword("_EMISSION")) {
        Colour glow = light(material->GetColour("_EmissionColor"));
        // Three numbers only, as glTF's emission has no alpha.
        json.Set("emissiveFactor", NumbersOf(&glow.r, 3));
        if (Json picture = TextureOf(material->GetTexture("_EmissionMap")); !picture.IsNull())
            json.Set("emissiveTexture", picture);
    }
    // Cutting out is asked first, so a material that has both settings becomes "MASK". One with
    // neither gets no mode, which means opaque in glTF.
    if (material->HasKeyword("_ALPHATEST_ON")) {
        json.Set("alphaMode", "MASK");
        json.Set("alphaCutoff", material->GetFloat("_Cutoff"));
    } else if (material->GetInt("_DstBlend") != int(BlendFactor::Zero)) {
        json.Set("alphaMode", "BLEND");
    }
    // Find comes first so that a material without this setting stays one-sided.
    if (material->Find("_Cull") && material->GetInt("_Cull") == 0)
        json.Set("doubleSided", true);
    return known->second = Add("materials", std::move(json));
}

// None for pictures that are only white, and for those without colours.
Json ModelWriter::TextureOf(const Ref<Texture>& texture) {
    // An empty Json tells the caller to leave the picture out. White would change nothing, as glTF
    // multiplies pictures with their factors.
    if (!texture || texture == Texture::White() ||
        texture->Info().format != TextureInfo::Format::RGBA8)
        return {};
    auto [known, isNew] = textures_.try_emplace(texture.Id(), 0);
    if (isNew) {
        auto file = ReadImage(*texture).ToPng();
        // The entry in textures_ keeps its 0 here, but no file comes of it, since Write returns
        // the mistake.
        if (!file)
            return mistake_ = file.error(), Json();
        int image = Add("images", Json::Object({{"name", texture->Name()},
                                                {"mimeType", "image/png"},
                                                {"bufferView", AddBytes(*file)}}));
        // An image and a texture are separate entries in glTF. Materials name the texture, so its
        // number is the one remembered.
        known->second = Add("textures", Json::Object({{"source", image}}));
    }
    return Json::Object({{"index", known->second}});
}

} // namespace

// Each call gets a new writer, as the lists and numbers of one file mustn't run into the next.
Result<std::string> WriteModel(Node& top) { return ModelWriter().Write(top); }

} // namespace engine
