// CapsuleCollider: a cylinder with round ends, along one axis of its node.
#pragma once

#include "engine/physics/Collider.h"

namespace engine {

ENUM(CapsuleAxis, X, Y, Z)

class CapsuleCollider final : public Collider {
    DESCRIBED(CapsuleCollider)

    float Radius() const { return radius_; }
    float Height() const { return height_; } // with its ends
    CapsuleAxis Along() const { return along_; }
    void SetSize(float radius, float height, CapsuleAxis along = CapsuleAxis::Y);

protected:
    std::unique_ptr<btCollisionShape> MakeShape(Vector3 scale) const override;

private:
    float radius_ = 0.5f, height_ = 2;
    CapsuleAxis along_ = CapsuleAxis::Y;
};

} // namespace engine
