/*
 * Play finds the first light below the node, activates it and writes the saved kind, range and
 * colour to it; Stop deactivates its node.
 */
#include "components/lighting/LightBinderComponent.h"

#include "engine/draw/Light.h"

DESCRIBE(LightBinderComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(LightBinderSaveData, ComponentData, FIELDS(type, range, color, LocalPosition, LocalRotate))
}

void LightBinderComponent::Play() {
    // Inactive nodes must be included, since Stop leaves the light's node inactive.
    auto light = ThisNode().GetBelow<engine::Light>(Inactive::Include);
    if (!light)
        return;
    light->ThisNode().SetActive(true);
    light->kind = data->type == 0 ? engine::LightKind::Spot : engine::LightKind::Point;
    light->range = std::max(data->range, 0.f);
    light->colour = data->color;
}
void LightBinderComponent::Stop() {
    if (auto light = ThisNode().GetBelow<engine::Light>(Inactive::Include))
        light->ThisNode().SetActive(false);
}
