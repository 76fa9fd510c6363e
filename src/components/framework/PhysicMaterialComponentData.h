// PhysicMaterialComponentData: how the surface of a placed object rubs and bounces.
#pragma once

#include "components/framework/ComponentData.h"
#include "engine/physics/PhysicMaterial.h"

namespace ObjComponentConfig {

class PhysicMaterialComponentData final : public ComponentData {
    DESCRIBED(PhysicMaterialComponentData)

    int materialtype = 0; // kept, not used
    float dynamicfriction = 0, staticfriction = 0, bounciness = 0;
    engine::Combine frictioncombine = engine::Combine::Average;
    engine::Combine bouncecombine = engine::Combine::Average;

    void StaticApply(const Ref<Node>& node) override;
    void ClearApply(const Ref<Node>& node) override;
};

} // namespace ObjComponentConfig
