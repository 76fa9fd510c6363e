#include "scene/bundles/LightMapSceneSpawn.h"

#include "scene/light/LightRenderDataList.h"

DESCRIBE(LightMapSceneSpawn, RefreshSceneSpawn)

void LightMapSceneSpawn::Inti(const Shared<CustomScenesData>& data, const Callback<>& action,
                              LightMapSceneType bundle, bool iseditor) {
    // Or the light of the place before would be saved with this one.
    *AnimatorEditor::LightingRenderSet::lightRenderDataList = nullptr;
    Build(data, action, {.iseditor = iseditor, .priority = bundle != LightMapSceneType::bake});
}
