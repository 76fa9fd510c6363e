/*
 * Turns the saved settings into a RigidBody on the node, reusing one that is there, and removes it
 * on ClearApply.
 */
#include "components/framework/RigidbodyComponentData.h"

#include "engine/physics/RigidBody.h"

using engine::RigidBody;

namespace ObjComponentConfig {

DESCRIBE(RigidbodyComponentData, ComponentData,
         FIELDS(mass, drag, angulardrag, usegravity, iskinematic, freezeposx, freezeposy,
                freezeposz, freezerotx, freezeroty, freezerotz))

void RigidbodyComponentData::StaticApply(const Ref<Node>& node) {
    auto body = node->GetOrAdd<RigidBody>();
    body->mass = mass;
    body->drag = drag;
    body->angularDrag = angulardrag;
    body->usesGravity = usegravity;
    // Fixed to true; the record's iskinematic has no influence here.
    body->SetKinematic(true);
    // Each bool is 0 or 1 and so keeps or drops its flag: with only freezeposy and freezerotx set,
    // the result is FreezeY | FreezeTurnX.
    body->freezes = freezeposx * RigidBody::FreezeX | freezeposy * RigidBody::FreezeY |
                    freezeposz * RigidBody::FreezeZ | freezerotx * RigidBody::FreezeTurnX |
                    freezeroty * RigidBody::FreezeTurnY | freezerotz * RigidBody::FreezeTurnZ;
}

void RigidbodyComponentData::ClearApply(const Ref<Node>& node) { Destroy(node->Get<RigidBody>()); }

} // namespace ObjComponentConfig
