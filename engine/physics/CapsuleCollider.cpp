/*
 * Builds the library's capsule from radius, whole height and axis, scaled by the node; a new size
 * goes through ShapeChanged, so that a running collider gets a new shape.
 */
#include "engine/physics/CapsuleCollider.h"

#include "engine/base/Type.h"
#include "engine/physics/Bullet.h"

namespace engine {

DESCRIBE(CapsuleCollider, Collider, FIELDS(radius_, height_, along_))

void CapsuleCollider::SetSize(float radius, float height, CapsuleAxis along) {
    radius_ = radius;
    height_ = height;
    along_ = along;
    ShapeChanged();
}

std::unique_ptr<btCollisionShape> CapsuleCollider::MakeShape(Vector3 scale) const {
    btVector3 size = ToBullet(scale).absolute();
    int along = int(along_);
    float radius = std::abs(radius_) * std::max(size[(along + 1) % 3], size[(along + 2) % 3]);
    // The library wants the length without the round ends: height 2 and radius 0.5 at scale 1
    // leave 1. Too small a height leaves 0, a ball.
    float straight = std::max(std::abs(height_) * size[along] - 2 * radius, 0.0f);
    switch (along_) {
    case CapsuleAxis::X: return std::make_unique<btCapsuleShapeX>(radius, straight);
    case CapsuleAxis::Z: return std::make_unique<btCapsuleShapeZ>(radius, straight);
    default: return std::make_unique<btCapsuleShape>(radius, straight);
    }
}

} // namespace engine
