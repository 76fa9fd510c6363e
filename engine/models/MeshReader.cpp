/*
 * Gathers the primitives of a glTF mesh into common lists of points and gives each drawn one its
 * own list of triangles. Read first settles the numbers of bones and blend shapes, which
 * AddPrimitive and its helpers rely on, and moves the lists into the mesh at the end; so a reader
 * serves for one mesh. Lists of normals, colours and the like are either empty or as long as
 * `points_`. After a mistake no further primitive is added and the mesh stays unfilled.
 */
#include "engine/models/MeshReader.h"

#include "engine/base/Numbers.h"
#include "engine/models/Conversions.h"

namespace engine {

// 4 is a plain list of triangles and the standard's default, 5 a strip and 6 a fan.
static bool IsDrawn(const Json& primitive) {
    int mode = primitive["mode"].AsInt(4);
    return mode >= 4 && mode <= 6; // no points or lines
}

// Leaves out the same primitives as Read, or materials would slip to the wrong sub-mesh:
// triangles, lines, triangles give two entries. A primitive without a material gives a null entry,
// which keeps its place.
std::vector<Json> MeshReader::MaterialsOf(const Json& mesh) {
    std::vector<Json> materials;
    for (const Json& primitive : mesh["primitives"].Items())
        if (IsDrawn(primitive))
            materials.push_back(primitive["material"]);
    return materials;
}

Ref<Mesh> MeshReader::Read(const Json& from, const Json& skin) {
    auto mesh = Create<Mesh>(from["name"].AsText());
    // 0 without a skin; joints and weights in the file are then passed over.
    bones_ = std::uint32_t(skin["joints"].Size());
    const Json& names = from["extras"]["targetNames"];
    // The first primitive says how many shapes there are, and AddShapes holds the others to it. A
    // shape without a name is called by its number.
    std::size_t shapes = from["primitives"][0]["targets"].Size();
    for (std::size_t i = 0; i < shapes; ++i)
        shapes_.push_back({names[i].AsText(ToText(i)), {}, {}, {}});
    for (const Json& primitive : from["primitives"].Items())
        if (IsDrawn(primitive) && file_.Mistake().empty())
            AddPrimitive(primitive);
    if (!file_.Mistake().empty())
        return mesh;

    mesh->SetPoints(std::move(points_));
    for (int channel : {0, 1})
        mesh->SetUvs(std::move(uvs_[channel]), channel);
    mesh->SetColours(std::move(colours_));
    for (std::size_t i = 0; i < triangles_.size(); ++i)
        mesh->SetTriangles(int(i), std::move(triangles_[i]));
    for (BlendShape& shape : shapes_)
        mesh->AddBlendShape(std::move(shape));
    // Empty only if no primitive brought normals. They are computed from points and triangles, so
    // both must be set by now.
    if (normals_.empty())
        mesh->ComputeNormals();
    else
        mesh->SetNormals(std::move(normals_));
    if (!bones_)
        return mesh;

    mesh->SetWeights(std::move(weights_));
    std::vector<Matrix4> poses(bones_);
    if (skin.Has("inverseBindMatrices")) {
        std::vector<float> numbers = file_.Floats(skin["inverseBindMatrices"], 16);
        // Sixteen numbers for each bone: two bones need 32. More than that are left alone.
        if (numbers.size() < bones_ * 16)
            file_.Fail("a skin has too few matrices");
        else
            for (std::uint32_t i = 0; i < bones_; ++i) {
                std::copy_n(&numbers[i * 16], 16, poses[i].m);
                poses[i] = Mirrored(poses[i]);
            }
    }
    mesh->SetBindPoses(std::move(poses));
    return mesh;
}

// One for each of `count` points.
std::vector<Vector3> MeshReader::Vectors(const Json& accessor, std::size_t count) {
    std::vector<float> numbers = file_.Floats(accessor, 3);
    if (numbers.size() != count * 3)
        file_.Fail("a mesh has lists of several lengths");
    std::vector<Vector3> vectors(count);
    // After a mistake Floats comes empty; the vectors then stay as they were made, but there are
    // still `count` of them, so callers may use any point's number.
    for (std::size_t i = 0; i < count && i * 3 + 2 < numbers.size(); ++i)
        vectors[i] = Mirrored(Vector3{numbers[i * 3], numbers[i * 3 + 1], numbers[i * 3 + 2]});
    return vectors;
}

// What one primitive has and another lacks is filled up.
template <class T>
static void Append(std::vector<T>& all, const std::vector<T>& added, std::size_t first,
                   std::size_t count, T filling) {
    // A list stays empty until a primitive brings values; then the points before it are made up
    // for. With `first` 100, `count` 50 and 50 values added to an empty list, it gets 100 fillings
    // and then the 50. If nothing is added to a list of 100, it gets 50 fillings. Added lists that
    // are too long are cut.
    if (all.empty() && added.empty())
        return;
    all.resize(first, filling);
    all.insert(all.end(), added.begin(), added.end());
    all.resize(first + count, filling);
}

void MeshReader::AddPrimitive(const Json& primitive) {
    const Json& last = last_ ? *last_ : primitive;
    // Primitives that differ only in indices and material often name the same accessors. Their
    // points are then taken over from the primitive just before, and `first_` stays where it is.
    if (!last_ || last["attributes"] != primitive["attributes"] ||
        last["targets"] != primitive["targets"]) { // otherwise both have the same points
        first_ = points_.size();
        AddPoints(primitive);
    }
    last_ = &primitive;
    // Indices count from the primitive's own first point, so they are checked against its own
    // points and moved afterwards: with `first_` 100, index 3 becomes 103.
    triangles_.push_back(TrianglesOf(primitive, points_.size() - first_));
    for (std::uint32_t& point : triangles_.back())
        point += std::uint32_t(first_);
}

void MeshReader::AddPoints(const Json& primitive) {
    const Json& attributes = primitive["attributes"];
    // The places decide how many points there are; what else the primitive has is measured by
    // them.
    std::vector<float> places = file_.Floats(attributes["POSITION"], 3);
    std::size_t first = first_, count = places.size() / 3;
    for (std::size_t i = 0; i < count; ++i)
        points_.push_back(Mirrored(Vector3{places[i * 3], places[i * 3 + 1], places[i * 3 + 2]}));

    std::vector<Vector3> normals;
    if (attributes.Has("NORMAL"))
        normals = Vectors(attributes["NORMAL"], count);
    Append(normals_, normals, first, count, Vector3::Up);

    for (int channel : {0, 1}) {
        std::vector<Vector2> uvs;
        std::string name = "TEXCOORD_" + ToText(channel);
        std::vector<float> numbers;
        if (attributes.Has(name))
            numbers = file_.Floats(attributes[name], 2);
        for (std::size_t i = 0; i + 1 < numbers.size(); i += 2)
            uvs.push_back({numbers[i], 1 - numbers[i + 1]}); // pictures begin at the top there
        Append(uvs_[channel], uvs, first, count, Vector2());
    }

    std::vector<Colour> colours;
    if (attributes.Has("COLOR_0")) {
        // Colours come with or without opacity; without it they are opaque.
        int parts = file_.PartsOf(attributes["COLOR_0"]) == 4 ? 4 : 3;
        std::vector<float> n = file_.Floats(attributes["COLOR_0"], parts);
        for (std::size_t i = 0; i + parts <= n.size(); i += parts)
            colours.push_back({n[i], n[i + 1], n[i + 2], parts == 4 ? n[i + 3] : 1});
    }
    Append(colours_, colours, first, count, Colour::White);

    if (bones_)
        AddWeights(attributes, count);
    AddShapes(primitive["targets"], std::uint32_t(first), count);
}

// Gives three numbers for each triangle, still counted from the primitive's first point. Without
// indices the points are taken in their order.
std::vector<std::uint32_t> MeshReader::TrianglesOf(const Json& primitive, std::size_t count) {
    std::vector<std::uint32_t> points;
    if (primitive.Has("indices")) {
        points = file_.WholeNumbers(primitive["indices"], 1, std::uint32_t(count));
    } else {
        points.resize(count);
        for (std::uint32_t i = 0; i < count; ++i)
            points[i] = i;
    }
    int mode = primitive["mode"].AsInt(4);
    if (mode != 4) { // a strip or a fan
        std::vector<std::uint32_t> triangles;
        // Every point from the third on ends a triangle. In a strip each second one has its first
        // two points exchanged, so that all face the same way: 0 1 2 3 gives 0 1 2 and 2 1 3. A
        // fan gives 0 1 2 and 0 2 3.
        for (std::size_t i = 2; i < points.size(); ++i) {
            bool isOdd = mode == 5 && i % 2;
            triangles.push_back(mode == 6 ? points[0] : points[i - (isOdd ? 1 : 2)]);
            triangles.push_back(mode == 6 ? points[i - 1] : points[i - (isOdd ? 2 : 1)]);
            triangles.push_back(points[i]);
        }
        points = std::move(triangles);
    }
    // Points left over at the end make no triangle: of 7 numbers 6 stay. The loop below needs
    // whole threes.
    points.resize(points.size() / 3 * 3);
    for (std::size_t i = 0; i < points.size(); i += 3)
        std::swap(points[i + 1], points[i + 2]); // ours go clockwise
    return points;
}

// The four bones that count most, of as many as the file gives.
void MeshReader::AddWeights(const Json& attributes, std::size_t count) {
    std::vector<std::uint32_t> bones[2];
    std::vector<float> weights[2];
    for (int set : {0, 1})
        if (std::string number = ToText(set); attributes.Has("JOINTS_" + number)) {
            bones[set] = file_.WholeNumbers(attributes["JOINTS_" + number], 4, bones_);
            weights[set] = file_.Floats(attributes["WEIGHTS_" + number], 4);
            // Checked here because the loop below goes through both lists without looking at their
            // lengths.
            if (bones[set].size() != count * 4 || weights[set].size() != count * 4)
                return file_.Fail("a mesh has lists of several lengths");
        }
    for (std::size_t i = 0; i < count; ++i) {
        std::pair<float, std::uint32_t> all[8] = {};
        // Weights below zero count as none, and so does one that is no number, since max then
        // keeps its first argument. Such a value would upset the sorting.
        for (int set : {0, 1})
            for (std::size_t part = 0; part < 4 && !bones[set].empty(); ++part)
                all[set * 4 + part] = {std::max(0.0f, weights[set][i * 4 + part]),
                                       bones[set][i * 4 + part]};
        std::ranges::sort(all, std::greater());
        // The four that stay are stretched to a sum of 1. Of 0.4, 0.3, 0.2, 0.05 and 0.05 the last
        // is dropped, the sum is 0.95 and the first becomes about 0.42.
        float sum = all[0].first + all[1].first + all[2].first + all[3].first;
        // A point without any weight hangs wholly on one bone; otherwise it would be divided by
        // zero.
        if (sum <= 0)
            all[0].first = sum = 1;
        BoneWeights& strongest = weights_.emplace_back();
        for (int part = 0; part < 4; ++part) {
            strongest.bones[part] = std::uint16_t(all[part].second);
            strongest.weights[part] = all[part].first / sum;
        }
    }
}

void MeshReader::AddShapes(const Json& targets, std::uint32_t first, std::size_t count) {
    if (targets.Size() != shapes_.size())
        return file_.Fail("the parts of a mesh have different blend shapes");
    for (std::size_t i = 0; i < shapes_.size() && file_.Mistake().empty(); ++i) {
        std::vector<Vector3> moves, turns;
        if (targets[i].Has("POSITION"))
            moves = Vectors(targets[i]["POSITION"], count);
        if (targets[i].Has("NORMAL"))
            turns = Vectors(targets[i]["NORMAL"], count);
        BlendShape& shape = shapes_[i];
        for (std::uint32_t point = 0; point < moves.size(); ++point) {
            Vector3 turn = turns.empty() ? Vector3() : turns[point];
            // A shape lists just the points that it changes, which keeps it small when only a part
            // of the mesh moves.
            if (moves[point] == Vector3::Zero && turn == Vector3::Zero)
                continue;
            shape.points.push_back(first + point);
            shape.moves.push_back(moves[point]);
            // Turns must match the points one by one. If ten points came without turns and the
            // eleventh has one, ten empty turns go in before it.
            if (!turns.empty() || !shape.turns.empty()) {
                shape.turns.resize(shape.points.size() - 1);
                shape.turns.push_back(turn);
            }
        }
        if (!shape.turns.empty())
            shape.turns.resize(shape.points.size());
    }
}

} // namespace engine
