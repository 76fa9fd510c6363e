// SkinnedMeshRenderer: shows a mesh that follows bones, which are ordinary nodes, and whose shape
// changes with the weights of its blend shapes. Where its own node stands doesn't matter while it
// has bones.
//
//   auto face = node->Add<SkinnedMeshRenderer>();
//   face->SetMesh(mesh);
//   face->SetBones(bones);  // one for each of mesh->BindPoses()
//   face->SetBlendWeight(mesh->FindBlendShape("smile"), 80);
#pragma once

#include "engine/draw/Mesh.h"
#include "engine/draw/Renderer.h"

namespace engine {

class SkinnedMeshRenderer final : public Renderer {
    DESCRIBED(SkinnedMeshRenderer)
    ~SkinnedMeshRenderer() override;

    Ref<Mesh> GetMesh() const { return mesh_; }
    void SetMesh(const Ref<Mesh>& mesh);

    // In the order of the mesh's bind poses. Where one is missing, its points stay with this node.
    const std::vector<Ref<Node>>& Bones() const { return bones_; }
    void SetBones(std::vector<Ref<Node>> bones);

    // Of the mesh's blend shapes, by their number: 0 to 100, and beyond for more. Unknown numbers
    // throw.
    float BlendWeight(int shape) const;
    void SetBlendWeight(int shape, float weight);

protected:
    void Follow() override;
    void AddTo(DrawList& list) override;
    void FieldsChanged() override { bonesKey_ = 0; }

private:
    const MeshBuffer* Shape();                   // with its blend shapes
    int GatherBones(class DrawNumbers& numbers); // where they stand there
    void CheckShape(int shape) const;
    Ref<Node> FirstBone() const { return bones_.empty() ? Ref<Node>() : bones_[0]; }
    Box LocalBounds() const; // in the space of the first bone, or of this node without one

    Ref<Mesh> mesh_;
    std::vector<Ref<Node>> bones_;
    std::uint64_t bonesKey_ = 0; // the same for all that have the same bones; 0: nobody asked
    std::vector<float> blendWeights_;

    std::unique_ptr<MeshBuffer> shaped_; // the mesh as its blend shapes make it
    Ref<Mesh> shapedMesh_;               // what that was made from, as the next two
    unsigned shapedVersion_ = 0;
    std::vector<float> shapedWith_;
    unsigned gathered_ = 0; // the numbers that hold the bones

    // What the bounds were made from.
    ObjectId followed_;
    unsigned placeVersion_ = 0;
};

} // namespace engine
