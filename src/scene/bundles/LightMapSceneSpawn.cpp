#include "scene/bundles/LightMapSceneSpawn.h"

#include "scene/document/CustomScenesData.h"
#include "scene/light/LightRenderDataList.h"

using namespace AnimatorEditor;

DESCRIBE(LightMapSceneSpawn, RefreshSceneSpawn)

void LightMapSceneSpawn::Inti(const Shared<CustomScenesData>& data, const Callback<>& action,
                              LightMapSceneType bundle, bool iseditor) {
    // It isn't shown here, but the next save writes it: its own then, not that of the place before.
    auto own = data->scene_data ? Json::Parse(data->scene_data->lightRenderData) : Json();
    *LightingRenderSet::lightRenderDataList =
        own ? engine::FromJson<LightRenderDataList>(*own) : nullptr;
    Build(data, action, {.iseditor = iseditor, .priority = bundle != LightMapSceneType::bake});
}
