// Collider: a shape that things bump into, or, as a trigger, one that only notices them; see
// ContactHandler.h for how behaviours hear of it. It belongs to the nearest RigidBody on its node or
// above, and moves with its node.
#pragma once

#include "engine/math/Box.h"
#include "engine/physics/PhysicMaterial.h"
#include "engine/scene/Behaviour.h"

class btCollisionShape;

namespace engine {

class RigidBody;
struct PlacedShape;

class Collider : public Behaviour {
    DESCRIBED(Collider)
    Collider();
    ~Collider() override;

    bool IsTrigger() const { return isTrigger_; }
    void SetTrigger(bool isTrigger);

    // None stands for an ordinary one.
    const Shared<PhysicMaterial>& Material() const { return material_; }
    void SetMaterial(const Shared<PhysicMaterial>& material) { material_ = material; }

    // From the node, before its scale.
    Vector3 Centre() const { return centre_; }
    void SetCentre(Vector3 centre);

    Ref<RigidBody> Body() const;                       // none for what stands still
    Box Bounds() const;                                // in the world; empty while it isn't running
    virtual bool IsCharacter() const { return false; } // moves, but belongs to no body

    void FieldsChanged() override { ShapeChanged(); }
    const PlacedShape* Placed() const { return placed_.get(); } // for this folder

protected:
    void Enabled() override;
    void Disabled() override;
    void Destroyed() override;

    // In the size that the node's scale gives it. None when there is nothing to touch.
    virtual std::unique_ptr<btCollisionShape> MakeShape(Vector3 scale) const = 0;
    void ShapeChanged();

private:
    friend class ColliderTable;
    std::unique_ptr<PlacedShape> placed_; // while it is running
    Shared<PhysicMaterial> material_;
    Vector3 centre_;
    bool isTrigger_ = false;
};

} // namespace engine
