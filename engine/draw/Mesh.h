// Mesh: the shape of a thing: points with what belongs to them, and triangles in one or more
// sub-meshes, each of which is drawn with a material of its own. All of it can be read and changed
// at any time.
//
//   auto mesh = Create<Mesh>("tent");
//   mesh->SetPoints({{-1, 0, 0}, {0, 2, 0}, {1, 0, 0}});
//   mesh->SetTriangles(0, {0, 1, 2}); // clockwise, seen from the front
//   mesh->ComputeNormals();
#pragma once

#include "engine/base/Create.h"
#include "engine/math/Box.h"
#include "engine/math/Colour.h"

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class MeshBuffer;
struct SimpleShape;

// The bones that a point follows, as numbers in the list of the mesh's bind poses.
struct BoneWeights {
    std::array<std::uint16_t, 4> bones{};
    std::array<float, 4> weights{}; // come to 1 together
};

// How far points move when the shape's weight is 100. Only those that move stand in it.
struct BlendShape {
    std::string name;
    std::vector<std::uint32_t> points; // their numbers, rising
    std::vector<Vector3> moves;        // one for each
    std::vector<Vector3> turns;        // added to the normals; empty or one for each
};

class Mesh final : public Object {
    DESCRIBED(Mesh)

    // Texture coordinates: those of pictures and those of the light map.
    static constexpr int Pictures = 0, LightMap = 1;

    explicit Mesh(std::string name = {});
    ~Mesh() override;
    Ref<Mesh> Copy() const;

    const std::string& Name() const { return name_; }
    void SetName(std::string name) { name_ = std::move(name); }

    // One for each point, or empty.
    const std::vector<Vector3>& Points() const { return points_; }
    const std::vector<Vector3>& Normals() const { return normals_; }
    const std::vector<Vector2>& Uvs(int channel = Pictures) const { return uvs_[channel]; }
    const std::vector<Colour>& Colours() const { return colours_; }
    const std::vector<BoneWeights>& Weights() const { return weights_; }
    void SetPoints(std::vector<Vector3> points);
    void SetNormals(std::vector<Vector3> normals);
    void SetUvs(std::vector<Vector2> uvs, int channel = Pictures);
    void SetColours(std::vector<Colour> colours);
    void SetWeights(std::vector<BoneWeights> weights);

    int SubMeshCount() const { return int(triangles_.size()); }
    void SetSubMeshCount(int count);
    // Three numbers of points each, clockwise seen from the front.
    const std::vector<std::uint32_t>& Triangles(int subMesh = 0) const;
    void SetTriangles(int subMesh, std::vector<std::uint32_t> triangles); // adds it if it is new

    // Bring the mesh from its own space into that of each bone, as they were when it was bound.
    const std::vector<Matrix4>& BindPoses() const { return bindPoses_; }
    void SetBindPoses(std::vector<Matrix4> poses);
    std::uint64_t BindPosesKey() const { return bindPosesKey_; } // the same for equal ones

    const std::vector<BlendShape>& BlendShapes() const { return blendShapes_; }
    void AddBlendShape(BlendShape shape);
    int FindBlendShape(std::string_view name) const; // -1 when there is none

    void ComputeNormals(); // smooth where triangles share points
    const Box& Bounds() const;

    // What stands wrong in the arrays, such as triangles of points that don't exist; empty when
    // nothing does. A wrong mesh is not drawn.
    std::string Mistake() const;

    // -- Drawing ---------------------------------------------------------------------------------
    // As the graphics processor has it, brought up to date; none for an empty or wrong mesh.
    const MeshBuffer* Buffer();
    unsigned Version() const { return version_; } // another one after each change
    // A watched mesh counts once in WatchedChanges() when it changes. After that it has to be watched anew.
    void Watch();
    bool IsWatched() const { return isWatched_; }
    static unsigned WatchedChanges() { return watchedChanges_; }

    // -- From far away ---------------------------------------------------------------------------
    // The same shape with fewer triangles, behind all others in the buffer. It is made aside once the
    // mesh is watched; until then there is none.
    struct CoarseLevel {
        float error;             // how far it may be from the mesh's shape
        int first;               // index
        std::vector<int> counts; // of indices, one for each sub-mesh
        bool isForShadows;       // and for nothing else
    };
    static constexpr int MostLevels = 4;
    const std::vector<CoarseLevel>& CoarseLevels() const { return coarse_; } // the finest first

private:
    void Changed();
    void TakeCoarse(const std::vector<SimpleShape>& shapes);

    std::string name_;
    std::vector<Vector3> points_, normals_;
    std::vector<Vector2> uvs_[2];
    std::vector<Colour> colours_;
    std::vector<BoneWeights> weights_;
    std::vector<std::vector<std::uint32_t>> triangles_;
    std::vector<Matrix4> bindPoses_;
    std::uint64_t bindPosesKey_ = 0;
    std::vector<BlendShape> blendShapes_;
    mutable Box bounds_;
    mutable bool knowsBounds_ = false;
    unsigned version_ = 0, bufferVersion_ = ~0u;
    bool bufferIsSkinned_ = false, isWatched_ = false;
    static inline unsigned watchedChanges_ = 0;
    std::unique_ptr<MeshBuffer> buffer_;
    unsigned coarseVersion_ = ~0u; // for which they were asked
    std::vector<CoarseLevel> coarse_;
};

} // namespace engine
