#include "engine/physics/BoxCollider.h"

#include "engine/base/Type.h"
#include "engine/physics/Bullet.h"

namespace engine {

DESCRIBE(BoxCollider, Collider, FIELDS(size_))

void BoxCollider::SetSize(Vector3 size) {
    size_ = size;
    ShapeChanged();
}

std::unique_ptr<btCollisionShape> BoxCollider::MakeShape(Vector3 scale) const {
    btVector3 half = ToBullet(size_ * scale / 2).absolute();
    auto box = std::make_unique<btBoxShape>(half);
    // Rounds its edges where it meets other than boxes, which keeps it calm on triangles.
    box->setMargin(std::min(0.04f, half[half.minAxis()] / 5));
    return box;
}

} // namespace engine
