/*
 * Sets up the light over the bundle first, then builds the saved things.
 */
#include "scene/bundles/LightMapSceneSpawn.h"

#include "scene/document/CustomScenesData.h"
#include "scene/light/SceneVolume.h"

DESCRIBE(LightMapSceneSpawn, RefreshSceneSpawn)

void LightMapSceneSpawn::Inti(const Shared<CustomScenesData>& data, const Callback<>& action,
                              LightMapSceneType bundle, bool iseditor) {
    SceneVolume::GetInstance()->CreateOverBundle(
        data->scene_data ? std::string(data->scene_data->lightRenderData) : "");
    // `priority` is false for `bake` and true for every other kind of bundle.
    Build(data, action, {.iseditor = iseditor, .priority = bundle != LightMapSceneType::bake});
}
