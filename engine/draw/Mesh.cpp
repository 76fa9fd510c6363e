/*
 * Keeps the arrays of a mesh and makes from them, when asked, its bounds, its buffer for drawing
 * and coarser levels for far away. Setters that touch the drawn shape end in Changed(), which
 * raises a version. Buffer() and Watch() compare a version of their own with it, and so do their
 * work once for each state of the mesh. The coarser shapes are computed by a worker from copies of
 * the arrays; TakeCoarse() then puts them behind the mesh's own points and indices in the same
 * buffer.
 */
#include "engine/draw/Mesh.h"

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Type.h"
#include "engine/base/Worker.h"
#include "engine/draw/MeshLayout.h"
#include "engine/draw/Simplify.h"
#include "engine/gfx/MeshBuffer.h"

namespace engine {

DESCRIBE(Mesh, Object)

Mesh::Mesh(std::string name) : name_(std::move(name)) {}
// Stands here because the header only declares MeshBuffer, and a unique_ptr can't delete a type
// that is not complete.
Mesh::~Mesh() = default;

// Takes the data alone: the copy makes its own buffer, bounds and coarse levels when they are
// asked for.
Ref<Mesh> Mesh::Copy() const {
    auto copy = Create<Mesh>(name_);
    copy->points_ = points_;
    copy->normals_ = normals_;
    std::copy(std::begin(uvs_), std::end(uvs_), copy->uvs_);
    copy->colours_ = colours_;
    copy->weights_ = weights_;
    copy->triangles_ = triangles_;
    copy->bindPoses_ = bindPoses_;
    copy->bindPosesKey_ = bindPosesKey_;
    copy->blendShapes_ = blendShapes_;
    return copy;
}

// Has to follow a change to what is drawn, or else Buffer() would go on returning the old state.
// Adding the bool counts a watched mesh once, however often it changes before it is watched again.
// The coarse levels go because they were made from the old points.
void Mesh::Changed() {
    ++version_;
    watchedChanges_ += std::exchange(isWatched_, false);
    coarse_.clear();
    knowsBounds_ = false;
}

void Mesh::SetPoints(std::vector<Vector3> points) {
    points_ = std::move(points);
    Changed();
}
void Mesh::SetNormals(std::vector<Vector3> normals) {
    normals_ = std::move(normals);
    Changed();
}
void Mesh::SetUvs(std::vector<Vector2> uvs, int channel) {
    uvs_[channel] = std::move(uvs);
    Changed();
}
void Mesh::SetColours(std::vector<Colour> colours) {
    colours_ = std::move(colours);
    Changed();
}
void Mesh::SetWeights(std::vector<BoneWeights> weights) {
    weights_ = std::move(weights);
    Changed();
}

void Mesh::SetBindPoses(std::vector<Matrix4> poses) {
    bindPoses_ = std::move(poses);
    // Hashes the raw bytes, so lists that are equal bit for bit get the same key.
    bindPosesKey_ = std::hash<std::string_view>()(
        {reinterpret_cast<const char*>(bindPoses_.data()), bindPoses_.size() * sizeof(Matrix4)});
}

// -- Triangles ---------------------------------------------------------------------------------------

void Mesh::SetSubMeshCount(int count) {
    // A negative count is taken as 0. A smaller count drops the last sub-meshes, a larger one adds
    // empty ones.
    triangles_.resize(std::max(count, 0));
    Changed();
}

const std::vector<std::uint32_t>& Mesh::Triangles(int subMesh) const {
    // Throws std::out_of_range for a sub-mesh that doesn't exist, a negative number included.
    return triangles_.at(subMesh);
}

void Mesh::SetTriangles(int subMesh, std::vector<std::uint32_t> triangles) {
    if (subMesh < 0)
        throw Error(Format("mesh {0} has no sub-mesh {1}", name_, subMesh));
    // Gaps are filled with empty sub-meshes: with one there, setting number 3 makes four, of which
    // 1 and 2 are empty.
    if (subMesh >= SubMeshCount())
        triangles_.resize(subMesh + 1);
    triangles_[subMesh] = std::move(triangles);
    Changed();
}

// -- Blend shapes ------------------------------------------------------------------------------------

void Mesh::AddBlendShape(BlendShape shape) {
    blendShapes_.push_back(std::move(shape));
    Changed();
}

int Mesh::FindBlendShape(std::string_view name) const {
    for (std::size_t i = 0; i < blendShapes_.size(); ++i)
        if (blendShapes_[i].name == name)
            return int(i);
    return -1;
}

// -- What follows from the arrays --------------------------------------------------------------------

void Mesh::ComputeNormals() {
    normals_.assign(points_.size(), {});
    for (const auto& triangles : triangles_)
        for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) {
            // The cross product is twice as long as the triangle's area: (-1, 0, 0), (0, 2, 0),
            // (1, 0, 0) give (0, 0, -4) for an area of 2.
            std::uint32_t a = triangles[i], b = triangles[i + 1], c = triangles[i + 2];
            if (std::max({a, b, c}) >= points_.size())
                continue; // Mistake() tells of it
            // As long as the triangle is large, so that small ones turn a corner less.
            Vector3 normal = Vector3::Cross(points_[b] - points_[a], points_[c] - points_[a]);
            for (std::uint32_t corner : {a, b, c})
                normals_[corner] += normal;
        }
    for (Vector3& normal : normals_) {
        float length = normal.Length();
        // A point that no triangle uses, or only triangles without area, has a sum of zero and
        // can't be divided by its length.
        normal = length > 0 ? normal / length : Vector3::Up;
    }
    Changed();
}

const Box& Mesh::Bounds() const {
    // Worked out on the first call after a change and then kept, which is why these fields are
    // mutable.
    if (!knowsBounds_) {
        bounds_ = {};
        for (Vector3 point : points_)
            bounds_.Add(point);
        knowsBounds_ = true;
    }
    return bounds_;
}

std::string Mesh::Mistake() const {
    auto fits = [&](std::size_t size) { return size == 0 || size == points_.size(); };
    if (!fits(normals_.size()) || !fits(uvs_[0].size()) || !fits(uvs_[1].size()) ||
        !fits(colours_.size()) || !fits(weights_.size()))
        return Format("there are not as many normals, uvs, colours or weights as the {0} points",
                      points_.size());
    for (const auto& triangles : triangles_) {
        if (triangles.size() % 3 != 0)
            return Format("{0} corners make no triangles", triangles.size());
        for (std::uint32_t corner : triangles)
            if (corner >= points_.size())
                return Format("a triangle has the point {0} of {1}", corner, points_.size());
    }
    // Only weights above 0 count, so a place that is not in use may hold any bone number.
    for (const BoneWeights& weights : weights_)
        for (int i = 0; i < 4; ++i)
            if (weights.weights[i] > 0 && weights.bones[i] >= bindPoses_.size())
                return Format("a point follows the bone {0} of {1}", weights.bones[i],
                              bindPoses_.size());
    for (const BlendShape& shape : blendShapes_)
        if (shape.moves.size() != shape.points.size() ||
            (!shape.turns.empty() && shape.turns.size() != shape.points.size()) ||
            (!shape.points.empty() && std::ranges::max(shape.points) >= points_.size()))
            return Format("the blend shape {0} doesn't fit the points", shape.name);
    return {};
}

static std::vector<std::uint32_t> Joined(const std::vector<std::vector<std::uint32_t>>& parts) {
    std::vector<std::uint32_t> all;
    for (const auto& part : parts)
        all.insert(all.end(), part.begin(), part.end());
    return all;
}

const MeshBuffer* Mesh::Buffer() {
    if (bufferVersion_ == version_)
        return buffer_.get();
    // Remembered before the check, so that a wrong mesh is logged once and then gives null quietly
    // until its version changes.
    bufferVersion_ = version_;
    bool isSkinned = !weights_.empty();
    if (std::string mistake = Mistake(); !mistake.empty()) {
        Log::Error(Format("mesh {0} can't be drawn: {1}", name_, mistake));
        buffer_.reset();
        return nullptr;
    }
    // A MeshBuffer gets its fields when it is made, so a mesh that gains or loses its weights
    // needs another one.
    if (!buffer_ || isSkinned != bufferIsSkinned_)
        buffer_ = std::make_unique<MeshBuffer>(MeshLayout::Fields(isSkinned),
                                               MeshLayout::BytesPerPoint(isSkinned));
    bufferIsSkinned_ = isSkinned;
    buffer_->SetVertices(MeshLayout::Write(*this));
    buffer_->SetIndices(Joined(triangles_));
    return buffer_.get();
}

// -- From far away -----------------------------------------------------------------------------------

void Mesh::Watch() {
    isWatched_ = true;
    // Asks for the levels once per version, however often the mesh is watched.
    if (std::exchange(coarseVersion_, version_) == version_)
        return;
    constexpr std::size_t Few = 100 * 3; // corners
    std::size_t corners = 0;
    for (const auto& triangles : triangles_)
        corners += triangles.size();
    // Calling Buffer() also makes sure that buffer_ exists for this version, since TakeCoarse()
    // writes to it without a check.
    if (corners < Few || normals_.empty() || !Buffer())
        return;
    static Worker aside(Worker::Rest::IsDropped);
    // The worker gets copies, as the mesh may be changed while it runs.
    aside.Run(
        [points = points_, normals = normals_, colours = colours_, parts = triangles_,
         isSkinned = !weights_.empty()] {
            // Things some 5, 10 and 30 metres away. On people, skin would come through clothes.
            return isSkinned
                       ? Simplify(points, normals, colours, parts, {}, 0.02f)
                       : Simplify(points, normals, colours, parts, {0.006f, 0.015f, 0.04f}, 0.06f);
        },
        {this, [this, version = version_](const std::vector<SimpleShape>& shapes) {
             // Shapes made from an older version are dropped: their point numbers belong to arrays
             // that have since been replaced.
             if (version == version_ && !shapes.empty())
                 TakeCoarse(shapes);
         }});
}

void Mesh::TakeCoarse(const std::vector<SimpleShape>& shapes) {
    std::vector<std::uint32_t> indices = Joined(triangles_);
    std::uint32_t before = 0; // points of the shapes before
    for (const SimpleShape& shape : shapes) {
        CoarseLevel level{.error = shape.error,
                          .first = int(indices.size()),
                          .counts = {},
                          .isForShadows = shape.isForShadows};
        for (const auto& part : shape.parts) {
            level.counts.push_back(int(part.size()));
            // Numbers below the mesh's own count are its points; higher ones are new points,
            // counted in each shape as if it were the only one. With 1000 points and 50 new ones
            // in the first shape, 1003 in the second becomes 1053.
            for (std::uint32_t point : part)
                indices.push_back(point < points_.size() ? point : point + before);
        }
        before += std::uint32_t(shape.points.size());
        coarse_.push_back(std::move(level));
    }
    // Write() puts the new points behind the mesh's in the order of the shapes, which the shift by
    // before relies on.
    buffer_->SetVertices(MeshLayout::Write(*this, shapes));
    buffer_->SetIndices(indices);
    watchedChanges_ += std::exchange(isWatched_, false); // who shows it looks again
}

} // namespace engine
