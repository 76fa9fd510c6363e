/*
 * Keeps each enabled light in the list of the DrawWorld and takes it out when it is disabled, by
 * plain pointer.
 */
#include "engine/draw/Light.h"

#include "engine/base/Type.h"
#include "engine/draw/DrawWorld.h"

namespace engine {

DESCRIBE(Light, Behaviour,
         FIELDS(kind, colour, intensity, range, innerAngle, outerAngle, layers, fills, shadows,
                shadowStrength, shadowNear))

void Light::Enabled() { DrawWorld::Now().lights.push_back(this); }
void Light::Disabled() { std::erase(DrawWorld::Now().lights, this); }

} // namespace engine
