/*
 * Builds a collider's shape from a mesh, as its triangles or as its hull, and has it made anew
 * when the mesh or the choice is set.
 */
#include "engine/physics/MeshCollider.h"

#include "engine/base/Type.h"
#include "engine/physics/Bullet.h"
#include "engine/physics/MeshShapes.h"
#include "engine/physics/RigidBody.h"

namespace engine {

DESCRIBE(MeshCollider, Collider, FIELDS(mesh_, isConvex_))

void MeshCollider::SetMesh(const Ref<Mesh>& mesh) {
    mesh_ = mesh;
    ShapeChanged();
}

void MeshCollider::SetConvex(bool isConvex) {
    isConvex_ = isConvex;
    ShapeChanged();
}

std::unique_ptr<btCollisionShape> MeshCollider::MakeShape(Vector3 scale) const {
    if (!mesh_)
        return nullptr;
    Ref<RigidBody> body = Body();
    // Bullet's triangle meshes are made for things that no force moves, so a trigger or a body
    // that isn't kinematic gets the hull, whatever isConvex_ says.
    bool isHull = isConvex_ || IsTrigger() || (body && !body->IsKinematic());
    return isHull ? MakeHullShape(*mesh_, scale) : MakeMeshShape(*mesh_, scale);
}

} // namespace engine
