// BoxCollider: a box with the axes of its node.
#pragma once

#include "engine/physics/Collider.h"

namespace engine {

class BoxCollider final : public Collider {
    DESCRIBED(BoxCollider)

    Vector3 Size() const { return size_; }
    void SetSize(Vector3 size);

protected:
    std::unique_ptr<btCollisionShape> MakeShape(Vector3 scale) const override;

private:
    Vector3 size_{1, 1, 1};
};

} // namespace engine
