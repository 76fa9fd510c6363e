/*
 * Gives a ball collider its Bullet sphere and reports each newly set radius through ShapeChanged.
 */
#include "engine/physics/SphereCollider.h"

#include "engine/base/Type.h"
#include "engine/physics/Bullet.h"

namespace engine {

DESCRIBE(SphereCollider, Collider, FIELDS(radius_))

void SphereCollider::SetRadius(float radius) {
    radius_ = radius;
    ShapeChanged();
}

std::unique_ptr<btCollisionShape> SphereCollider::MakeShape(Vector3 scale) const {
    // Signs don't count: a radius of 0.5 at scale (1, -3, 2) gives 1.5.
    btVector3 size = ToBullet(scale).absolute();
    return std::make_unique<btSphereShape>(std::abs(radius_) * size[size.maxAxis()]);
}

} // namespace engine
