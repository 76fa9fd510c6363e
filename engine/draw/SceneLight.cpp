/*
 * Copies its fields into the world's Environment when it is enabled, then refreshes that once
 * everything is in. Fields changed later have no effect until it is enabled again, and of several,
 * the last one enabled wins.
 */
#include "engine/draw/SceneLight.h"

#include "engine/base/Type.h"

namespace engine {

DESCRIBE(SceneLight, Behaviour,
         FIELDS(sky, ambient, above, aside, below, ambientIntensity, reflectionIntensity, hasFog,
                fogColour, fogStart, fogEnd, lightMaps, shadowColour))

void SceneLight::Enabled() {
    Environment& now = Environment::Now();
    now.sky = sky;
    now.ambient = ambient;
    now.ambientIntensity = ambientIntensity;
    now.above = above;
    now.aside = aside;
    now.below = below;
    now.reflectionIntensity = reflectionIntensity;
    now.fog = {.on = hasFog, .colour = fogColour, .start = fogStart, .end = fogEnd};
    now.lightMaps = lightMaps;
    now.shadowColour = shadowColour;
    now.Refresh();
}

} // namespace engine
