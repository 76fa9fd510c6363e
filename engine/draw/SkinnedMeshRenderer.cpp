/*
 * Shows a mesh either from its own buffer or from a private copy that blend weights have reshaped,
 * and places its points by bone matrices. AddTo picks the buffer, gathers the matrices once for
 * each turn of the list's numbers and adds the mesh to the list. Renderers with the same bones and
 * bind poses share one set of matrices through a key. Follow keeps the bounds with the first bone,
 * or with this node when there is none.
 */
#include "engine/draw/SkinnedMeshRenderer.h"

#include "engine/base/Numbers.h"
#include "engine/base/Type.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/MeshLayout.h"

namespace engine {

DESCRIBE(SkinnedMeshRenderer, Renderer, FIELDS(mesh_, bones_, blendWeights_))

SkinnedMeshRenderer::~SkinnedMeshRenderer() = default;

void SkinnedMeshRenderer::SetMesh(const Ref<Mesh>& mesh) {
    if (mesh == mesh_)
        return;
    mesh_ = mesh;
    // Weights go by the number of a shape in the mesh, so they mean nothing for another one.
    blendWeights_.clear();
}

void SkinnedMeshRenderer::SetBones(std::vector<Ref<Node>> bones) {
    bones_ = std::move(bones);
    // Both are reset so that the next use starts afresh: the key for the new bones, and the bounds
    // even if the new first bone has the same place version.
    bonesKey_ = 0;
    followed_ = {};
}

// -- Blend shapes ------------------------------------------------------------------------------------

void SkinnedMeshRenderer::CheckShape(int shape) const {
    if (!mesh_ || shape < 0 || shape >= int(mesh_->BlendShapes().size()))
        throw Error(Format("{0} has no blend shape {1}", ThisNode().Name(), shape));
}

float SkinnedMeshRenderer::BlendWeight(int shape) const {
    CheckShape(shape);
    // The list stays empty until a weight is set; what it lacks counts as 0.
    return shape < int(blendWeights_.size()) ? blendWeights_[shape] : 0;
}

void SkinnedMeshRenderer::SetBlendWeight(int shape, float weight) {
    CheckShape(shape);
    if (shape >= int(blendWeights_.size()))
        blendWeights_.resize(mesh_->BlendShapes().size());
    blendWeights_[shape] = weight;
}

const MeshBuffer* SkinnedMeshRenderer::Shape() {
    const MeshBuffer* plain = mesh_->Buffer();
    // An empty list passes too. Once all weights are back at 0 the copy is dropped and the mesh's
    // own buffer is used again.
    bool isPlain = std::ranges::all_of(blendWeights_, [](float weight) { return weight == 0; });
    if (!plain || isPlain) {
        shaped_.reset();
        return plain;
    }
    // Another mesh or version may have other fields and triangles and needs a new buffer. When
    // just the weights differ, the vertices alone are written again.
    const bool isNew = !shaped_ || shapedMesh_ != mesh_ || shapedVersion_ != mesh_->Version();
    if (!isNew && shapedWith_ == blendWeights_)
        return shaped_.get();
    if (isNew) {
        const bool isSkinned = !mesh_->Weights().empty();
        shaped_ = std::make_unique<MeshBuffer>(MeshLayout::Fields(isSkinned),
                                               MeshLayout::BytesPerPoint(isSkinned),
                                               MeshBuffer::Use::Streaming);
        std::vector<std::uint32_t> indices;
        // The triangles of all submeshes follow each other in one index list, in their order.
        for (int i = 0; i < mesh_->SubMeshCount(); ++i)
            indices.insert(indices.end(), mesh_->Triangles(i).begin(), mesh_->Triangles(i).end());
        shaped_->SetIndices(indices);
    }
    shaped_->SetVertices(MeshLayout::Write(*mesh_, blendWeights_));
    shapedMesh_ = mesh_;
    shapedVersion_ = mesh_->Version();
    shapedWith_ = blendWeights_;
    return shaped_.get();
}

// -- Where it is -------------------------------------------------------------------------------------

Box SkinnedMeshRenderer::LocalBounds() const {
    if (!mesh_ || mesh_->Bounds().IsEmpty())
        return {};
    // As it was bound, with room for arms and legs that stretch.
    Box box = mesh_->Bounds();
    // The centre stays: with bones, a box 2 high becomes 3 high.
    box = Box::Around(box.Centre(), box.Size() * (bones_.empty() ? 1.0f : 1.5f));
    // The first bind pose takes the box from the mesh's space into that of the first bone, whose
    // matrix Follow then applies.
    return FirstBone() && !mesh_->BindPoses().empty() ? box.Placed(mesh_->BindPoses()[0]) : box;
}

void SkinnedMeshRenderer::Follow() {
    Ref<Node> root = FirstBone();
    const Node& node = root ? *root : ThisNode();
    unsigned place = node.PlaceVersion();
    // Nothing is done while neither the node nor the mesh has changed. Without a mesh it goes on,
    // and the bounds become those of an empty box.
    if (place == placeVersion_ && mesh_.Id() == followed_ && mesh_)
        return;
    placeVersion_ = place;
    followed_ = mesh_.Id();
    bounds_ = LocalBounds().Placed(node.ToWorld());
}

// One matrix for each bone: from the mesh as it was bound to where the bone is now. Clothes hang on the same ones as the
// body below them.
int SkinnedMeshRenderer::GatherBones(DrawNumbers& numbers) {
    const std::vector<Matrix4>& poses = mesh_->BindPoses();
    // Multiplying after each bone makes their order count, as the same bones in another order need
    // other matrices.
    if (bonesKey_ == 0)
        for (const Ref<Node>& bone : bones_)
            bonesKey_ = (bonesKey_ ^ std::hash<Ref<Node>>()(bone)) * 0x9E3779B97F4A7C15ull;
    // A number from 0 up says where a renderer with the same poses and bones has already put its
    // matrices.
    int& known = numbers.Shared(mesh_->BindPosesKey() ^ bonesKey_);
    if (known >= 0)
        return known;
    // Three rows for each bone: the second bone's begin at 3 after the first's.
    int at = numbers.Add(poses.size() * 3);
    bool isWhole = true;
    Vector4* rows = numbers.At(at);
    for (std::size_t i = 0; i < poses.size(); ++i, rows += 3) {
        const Node* bone = i < bones_.size() ? bones_[i].Get() : nullptr;
        isWhole &= bone != nullptr;
        Matrix4 place = bone ? bone->ToWorld() * poses[i] : ThisNode().ToWorld();
        const float* m = place.m;
        // A row holds one axis of the matrix, with one part of its translation in w. The fourth
        // numbers of the columns are left out, as they are constant for a placement.
        rows[0] = {m[0], m[1], m[2], m[12]};
        rows[1] = {m[4], m[5], m[6], m[13]};
        rows[2] = {m[8], m[9], m[10], m[14]};
    }
    if (isWhole) // without a bone, points follow this node, and others can't share the numbers
        known = at;
    return at;
}

void SkinnedMeshRenderer::AddTo(DrawList& list) {
    const MeshBuffer* buffer = Shape();
    if (!buffer)
        return;
    bool isSkinned = !mesh_->Weights().empty();
    if (!isSkinned)
        SetPlace(ThisNode().ToWorld());
    else if (gathered_ != list.Numbers().Turn()) {
        // Several lists can be filled in the same turn, and the matrices written for the first
        // serve the others. The place's first number then says where they begin.
        gathered_ = list.Numbers().Turn();
        place_[0] = {float(GatherBones(list.Numbers())), 0, 0, 0};
    }
    mesh_->Watch();
    list.Add(*this, *mesh_, *buffer, isSkinned);
}

} // namespace engine
