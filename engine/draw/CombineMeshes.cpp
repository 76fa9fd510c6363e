/*
 * Joins parts of meshes into a new one, each moved by its own matrix. CombineMeshes passes over
 * parts without a mesh or with a sub-mesh number out of range. Add copies the points that a part's
 * triangles use and renumbers triangles, bones and blend shapes to match; Finish moves the lists
 * out, so a Combiner serves for one mesh. The lists of points, normals, UVs, colours and weights
 * must grow in step, which AddPoint sees to.
 */
#include "engine/draw/CombineMeshes.h"

#include <map>

namespace engine {

namespace {

class Combiner {
public:
    void Add(const MeshPart& part, Combined how) {
        const Mesh& mesh = *part.mesh;
        using enum Combined::BindPoses;
        // With First, only the first part brings bind poses, and later bones count from the same
        // start. EachPart brings them every time; otherwise neighbouring parts of the same mesh
        // share one set.
        bool isOther = how.bindPoses == First ? !last_ : part.mesh != last_;
        if (how.bindPoses == EachPart || isOther) {
            firstBone_ = std::uint32_t(bindPoses_.size());
            bindPoses_.insert(bindPoses_.end(), mesh.BindPoses().begin(), mesh.BindPoses().end());
        }
        last_ = part.mesh;

        std::vector<std::uint32_t>& triangles =
            how.subMeshes == Combined::SubMeshes::Keep || triangles_.empty()
                ? triangles_.emplace_back()
                : triangles_[0];
        // Begun anew for each part: two parts of the same mesh stand in different places and can't
        // share points.
        numbers_.assign(mesh.Points().size(), Unused);
        place_ = part.place;
        // Normals stay upright on what is stretched, and mirrored triangles are turned to their
        // front.
        const float* m = place_.m;
        Vector3 x{m[0], m[1], m[2]}, y{m[4], m[5], m[6]}, z{m[8], m[9], m[10]};
        // The sign tells a mirrored matrix: with x turned to (-1, 0, 0), x cross y is (0, 0, -1),
        // and its product with z is -1.
        bool isMirrored = Vector3::Dot(Vector3::Cross(x, y), z) < 0;
        float side = isMirrored ? -1.0f : 1.0f;
        // Stretched to twice its width, the axes become (1, 0, 0), (0, 2, 0) and (0, 0, 2), so a
        // normal (1, 1, 0) turns to (1, 2, 0), upright on the flatter slope. `side` undoes the
        // flip of mirroring, and AddPoint evens out the length.
        turn_ = Matrix4::FromAxes(Vector3::Cross(y, z) * side, Vector3::Cross(z, x) * side,
                                  Vector3::Cross(x, y) * side);
        std::size_t start = triangles.size();
        for (std::uint32_t corner : mesh.Triangles(part.subMesh)) {
            if (corner >= numbers_.size())
                throw Error("mesh " + mesh.Name() + ": " + mesh.Mistake());
            // Corners 5, 6, 7 and 7, 6, 8 of a first part become 0, 1, 2 and 2, 1, 3: each point
            // is copied once.
            if (numbers_[corner] == Unused)
                numbers_[corner] = AddPoint(mesh, corner);
            triangles.push_back(numbers_[corner]);
        }
        // Begins at this part's own triangles, as a shared list also holds those of earlier parts.
        // 0, 1, 2 becomes 1, 0, 2.
        for (std::size_t i = start; isMirrored && i + 2 < triangles.size(); i += 3)
            std::swap(triangles[i], triangles[i + 1]);
        // Only now does numbers_ tell where the shape's points went.
        for (const BlendShape& shape : mesh.BlendShapes())
            AddShape(shape);
    }

    Ref<Mesh> Finish(std::string name) {
        auto mesh = Create<Mesh>(std::move(name));
        mesh->SetPoints(std::move(points_));
        // A list that no mesh had holds nothing but fallbacks and is left empty.
        auto ifAny = [](bool any, auto& list) {
            if (!any)
                list.clear();
            return std::move(list);
        };
        mesh->SetNormals(ifAny(hasNormals_, normals_));
        for (int channel : {0, 1})
            mesh->SetUvs(ifAny(hasUvs_[channel], uvs_[channel]), channel);
        mesh->SetColours(ifAny(hasColours_, colours_));
        mesh->SetWeights(ifAny(hasWeights_, weights_));
        for (std::size_t i = 0; i < triangles_.size(); ++i)
            mesh->SetTriangles(int(i), std::move(triangles_[i]));
        mesh->SetBindPoses(std::move(bindPoses_));
        // The map hands them over by name, not in the order in which the meshes had them.
        for (auto& [shapeName, shape] : shapes_)
            mesh->AddBlendShape(std::move(shape));
        return mesh;
    }

private:
    static constexpr std::uint32_t Unused = ~0u;

    template <class T>
    static void Copy(const std::vector<T>& from, std::uint32_t point, std::vector<T>& to,
                     T fallback, bool& any) {
        // One mesh that has the list is enough to keep it; points of the others get the fallback.
        any |= !from.empty();
        to.push_back(from.empty() ? fallback : from.at(point));
    }

    std::uint32_t AddPoint(const Mesh& mesh, std::uint32_t point) {
        points_.push_back(place_.Point(mesh.Points()[point]));
        Copy(mesh.Normals(), point, normals_, Vector3::Up, hasNormals_);
        normals_.back() = turn_.Direction(normals_.back()).Normalised();
        for (int channel : {0, 1})
            Copy(mesh.Uvs(channel), point, uvs_[channel], Vector2(), hasUvs_[channel]);
        Copy(mesh.Colours(), point, colours_, Colour(), hasColours_);
        // A mesh without weights hangs wholly on bone 0, which the loop below moves to firstBone_.
        Copy(mesh.Weights(), point, weights_, BoneWeights{{}, {1, 0, 0, 0}}, hasWeights_);
        for (std::uint16_t& bone : weights_.back().bones)
            bone = std::uint16_t(bone + firstBone_);
        return std::uint32_t(points_.size() - 1);
    }

    void AddShape(const BlendShape& shape) {
        // Shapes of the same name in several parts grow into one, so that one weight moves them
        // together.
        BlendShape& sum = shapes_[shape.name];
        sum.name = shape.name;
        for (std::size_t i = 0; i < shape.points.size(); ++i) {
            std::uint32_t point = numbers_.at(shape.points[i]);
            // No triangle of this part uses the point, so it wasn't copied.
            if (point == Unused)
                continue;
            sum.points.push_back(point);
            sum.moves.push_back(place_.Direction(shape.moves[i]));
            sum.turns.push_back(shape.turns.empty() ? Vector3() : place_.Direction(shape.turns[i]));
        }
    }

    std::vector<Vector3> points_, normals_;
    std::vector<Vector2> uvs_[2];
    std::vector<Colour> colours_;
    std::vector<BoneWeights> weights_;
    bool hasNormals_ = false, hasUvs_[2] = {}, hasColours_ = false, hasWeights_ = false;
    std::vector<std::vector<std::uint32_t>> triangles_;
    std::vector<Matrix4> bindPoses_;
    std::map<std::string, BlendShape> shapes_;

    Ref<Mesh> last_;
    Matrix4 place_, turn_; // of the part being added
    std::uint32_t firstBone_ = 0;
    std::vector<std::uint32_t> numbers_; // of a mesh's points in the new one
};

} // namespace

Ref<Mesh> CombineMeshes(std::string name, const std::vector<MeshPart>& parts, Combined how) {
    Combiner combiner;
    for (const MeshPart& part : parts)
        if (part.mesh && part.subMesh >= 0 && part.subMesh < part.mesh->SubMeshCount())
            combiner.Add(part, how);
    return combiner.Finish(std::move(name));
}

} // namespace engine
