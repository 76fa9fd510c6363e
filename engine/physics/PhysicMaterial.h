// PhysicMaterial: how a surface rubs and bounces. Several colliders may share one.
#pragma once

#include "engine/base/Enum.h"
#include "engine/base/Record.h"

namespace engine {

// How the numbers of two surfaces become one. Where they ask for different ways, the later one counts.
ENUM(Combine, Average, Multiply, Minimum, Maximum)

class PhysicMaterial : public Record {
    DESCRIBED(PhysicMaterial)
    float dynamicFriction = 0.6f;
    float staticFriction = 0.6f; // while the surfaces don't slide
    float bounciness = 0;        // 1 gives all of the speed back
    Combine frictionCombine = Combine::Average;
    Combine bounceCombine = Combine::Average;
};

} // namespace engine
