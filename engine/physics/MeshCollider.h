// MeshCollider: the shape of a mesh, or, made convex, the hull around it. On a moving body it is
// always the hull.
#pragma once

#include "engine/draw/Mesh.h"
#include "engine/physics/Collider.h"

namespace engine {

class MeshCollider final : public Collider {
    DESCRIBED(MeshCollider)

    Ref<Mesh> GetMesh() const { return mesh_; }
    void SetMesh(const Ref<Mesh>& mesh); // once more after the mesh has changed
    bool IsConvex() const { return isConvex_; }
    void SetConvex(bool isConvex);

protected:
    std::unique_ptr<btCollisionShape> MakeShape(Vector3 scale) const override;

private:
    Ref<Mesh> mesh_;
    bool isConvex_ = false;
};

} // namespace engine
