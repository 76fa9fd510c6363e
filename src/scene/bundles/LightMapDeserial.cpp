/*
 * Matches the scene's list of light map places to the things below a node purely by position in
 * the list. A changed order of nodes would therefore give things the light of others.
 */
#include "scene/bundles/LightMapDeserial.h"

#include "engine/draw/DetailLevels.h"
#include "engine/draw/Environment.h"

DESCRIBE(LightmapingObjData, Record, FIELDS(lightmapindex, tilingX, tilingY, OffsetX, OffsetY))
DESCRIBE(BakeLightmapingObjData, Record, FIELDS(objlightmapindex))
DESCRIBE(SceneLightingMapData, Behaviour, FIELDS(bakeLightmapingObjData))
DESCRIBE(LightMapDeserial, Behaviour)

static void Place(const Ref<engine::Renderer>& renderer, const Shared<LightmapingObjData>& at) {
    // A missing renderer or place is passed over without shifting the ones after it.
    if (!renderer || !at)
        return;
    renderer->SetLightMapIndex(at->lightmapindex);
    renderer->SetLightMapPlace({at->tilingX, at->tilingY, at->OffsetX, at->OffsetY});
    renderer->SetCastsShadows(false); // its shadow is in the map
}

void LightMapDeserial::SetObjLightmapIndex(const Ref<Node>& nodetran) const {
    auto data = Get<SceneLightingMapData>();
    if (!data || !data->bakeLightmapingObjData)
        return Log::Warning("the scene has no places in its light maps");
    const auto& places = data->bakeLightmapingObjData->objlightmapindex;
    auto renderers = nodetran->GetAllBelow<engine::Renderer>();
    auto groups = nodetran->GetAllBelow<engine::DetailLevels>();
    // Three places for three groups with two renderers each: the counts 3 and 6 differ, so both
    // renderers of group 0 share place 0, and so on. If places and renderers are equal in number,
    // the renderers win.
    if (places.size() != renderers.size() && places.size() == groups.size()) {
        for (std::size_t i = 0; i < places.size(); ++i)
            for (const auto& level : groups[i]->levels)
                for (const auto& renderer : level->renderers)
                    Place(renderer, places[i]);
    } else if (places.size() <= renderers.size()) {
        // Five places for seven renderers fill the first five; the last two keep what they had.
        for (std::size_t i = 0; i < places.size(); ++i)
            Place(renderers[i], places[i]);
    } else {
        return Log::Warning(Format("{0} places in light maps don't fit {1} things", places.size(),
                                   renderers.size()));
    }
    engine::Environment::Now().Refresh();
}
