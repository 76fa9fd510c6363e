// MeshRenderer: shows a mesh where its node stands.
//
//   auto table = node->Add<MeshRenderer>();
//   table->SetMesh(mesh);
//   table->SetMaterials({wood, metal});
#pragma once

#include "engine/draw/Mesh.h"
#include "engine/draw/Renderer.h"

namespace engine {

class MeshRenderer final : public Renderer {
    DESCRIBED(MeshRenderer)

    Ref<Mesh> GetMesh() const { return mesh_; }
    void SetMesh(const Ref<Mesh>& mesh) { Change(mesh_, mesh); }

protected:
    void Follow() override;
    void AddTo(DrawList& list) override;
    void FieldsChanged() override { Changed(); }
    Mesh* Plain() const override { return mesh_.Get(); }

private:
    Ref<Mesh> mesh_;
    // What the bounds were made from.
    ObjectId followed_;
    unsigned meshVersion_ = 0, placeVersion_ = 0;
};

} // namespace engine
