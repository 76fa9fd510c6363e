/*
 * Builds a template and gives the surroundings it set up to its own camera, while the global ones
 * are put back.
 */
#include "scene/light/OwnLight.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Environment.h"
#include "engine/templates/Template.h"

using engine::Environment;

Ref<Node> OwnLight::Build(const std::string& path) {
    const Environment around = Environment::Now();
    auto place = engine::BuildTemplate(path);
    auto own = std::make_shared<Environment>(Environment::Now());
    // Only after the template's surroundings were copied.
    Environment::Now() = around;
    place->GetBelow<engine::Camera>()->surroundings = own;
    return place;
}
