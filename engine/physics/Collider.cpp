/*
 * Ties a collider's life to the physics world: enabling adds it to the collider table, a changed
 * field remakes its shape while it runs, and disabling takes it out of the simulation and the
 * table.
 */
#include "engine/physics/Collider.h"

#include "engine/base/Type.h"
#include "engine/physics/PhysicsWorld.h"

namespace engine {

DESCRIBE(Collider, Behaviour, FIELDS(isTrigger_, material_, centre_))

Collider::Collider() = default;
Collider::~Collider() = default;

void Collider::Enabled() { PhysicsWorld::Get().colliders.Add(*this); }

void Collider::Disabled() {
    // The simulation comes first, as the table's Remove destroys placed_.
    PhysicsWorld::Get().simulation.Remove(*placed_);
    PhysicsWorld::Get().colliders.Remove(*this);
}

void Collider::Destroyed() { PhysicsWorld::Get().Leave(*this); }

void Collider::ShapeChanged() {
    // Without placed_ there is no shape to remake; Add builds one from the fields as they are
    // then.
    if (placed_)
        PhysicsWorld::Get().colliders.Reshape(*this);
}

void Collider::SetTrigger(bool isTrigger) {
    isTrigger_ = isTrigger;
    ShapeChanged();
}

void Collider::SetCentre(Vector3 centre) {
    centre_ = centre;
    ShapeChanged();
}

Ref<RigidBody> Collider::Body() const {
    if (IsCharacter()) // who may stand in a vehicle
        return {};
    for (Ref<Node> node = &ThisNode(); node; node = node->Parent())
        if (auto body = node->Get<RigidBody>(); body && body->IsRunning())
            return body;
    return {};
}

Box Collider::Bounds() const {
    if (!placed_ || !placed_->shape)
        return {};
    PhysicsWorld::Get().colliders.Follow();
    return {FromBullet(placed_->low), FromBullet(placed_->high)};
}

} // namespace engine
