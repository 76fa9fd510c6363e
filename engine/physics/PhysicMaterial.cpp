/*
 * Lists the material's fields for its type description, and nothing more.
 */
#include "engine/physics/PhysicMaterial.h"

#include "engine/base/Type.h"

namespace engine {

DESCRIBE(PhysicMaterial, Record,
         FIELDS(dynamicFriction, staticFriction, bounciness, frictionCombine, bounceCombine))

} // namespace engine
