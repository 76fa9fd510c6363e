/*
 * Writes the saved friction and bounce values into the material of each collider that
 * HGetColliders finds for a node, and takes the materials away again on ClearApply.
 */
#include "components/framework/PhysicMaterialComponentData.h"

#include "engine/physics/Collider.h"
#include "util/UtilTool.h"

namespace ObjComponentConfig {

DESCRIBE(PhysicMaterialComponentData, ComponentData,
         FIELDS(materialtype, dynamicfriction, staticfriction, bounciness, frictioncombine,
                bouncecombine))

void PhysicMaterialComponentData::StaticApply(const Ref<Node>& node) {
    for (const auto& collider : UtilTool::HGetColliders(node)) {
        // A collider that has a material keeps that object and only gets new values, so applying
        // the settings twice makes no second material.
        if (!collider->Material())
            collider->SetMaterial(Create<engine::PhysicMaterial>());
        engine::PhysicMaterial& material = *collider->Material();
        material.dynamicFriction = dynamicfriction;
        material.staticFriction = staticfriction;
        material.bounciness = bounciness;
        material.frictionCombine = frictioncombine;
        material.bounceCombine = bouncecombine;
    }
}

void PhysicMaterialComponentData::ClearApply(const Ref<Node>& node) {
    // Leaves the colliders with no material, whether StaticApply created it or found it there.
    for (const auto& collider : UtilTool::HGetColliders(node))
        collider->SetMaterial(nullptr);
}

} // namespace ObjComponentConfig
