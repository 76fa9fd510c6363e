// SphereCollider: a ball. It stays round; the longest side of the node's scale counts.
#pragma once

#include "engine/physics/Collider.h"

namespace engine {

class SphereCollider final : public Collider {
    DESCRIBED(SphereCollider)

    float Radius() const { return radius_; }
    void SetRadius(float radius);

protected:
    std::unique_ptr<btCollisionShape> MakeShape(Vector3 scale) const override;

private:
    float radius_ = 0.5f;
};

} // namespace engine
