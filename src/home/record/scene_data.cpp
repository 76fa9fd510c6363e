/*
 * Looks up and replaces the scenes of the areas, and reads the home as it was saved. The saved
 * home is one JSON text, which GetAreaHomeData parses anew on each call. AddAreaHomeData changes
 * area_scene only and leaves that text as it is.
 */
#include "home/record/scene_data.h"

#include "net/http/SharedCall.h"

#include <algorithm>

namespace Mox_SceneHome {

DESCRIBE(area_home_data, Record,
         FIELDS(area_id, scene_data_floor, scene_data_upfloor, scene_data_wall_front,
                scene_data_wall_behind, scene_data_wall_left, scene_data_wall_right,
                scene_data_wall_indoor))
DESCRIBE(scene_data::area_scene_data, AreaScene, FIELDS(area_id, scene_rotate, scene_icon))
DESCRIBE(scene_data, Record, FIELDS(area_scene, home_scene, element_data, family_guide))

area_home_data::Builds& area_home_data::PartOf(const std::string& part) {
    auto [type, builds] = engine::FindField(*this, "scene_data_" + part);
    if (!builds)
        throw Error("homes have no part " + part);
    // The cast relies on each scene_data_ field of this record being a Builds; one of another type
    // under that prefix would be misread.
    return *static_cast<Builds*>(builds);
}

List<Shared<area_home_data>> scene_data::GetAreaHomeData() const {
    if (home_scene.empty())
        return {};
    auto areas = Json::Parse(home_scene);
    // The caller gets the same empty list as for a home that was never saved.
    if (!areas) {
        Log::Error("The saved home can't be read: " + areas.error());
        return {};
    }
    return SharedCall::Rows<area_home_data>(*areas);
}

scene_data::Area scene_data::Find(int areaid) const {
    auto found =
        std::ranges::find(area_scene, areaid, [](const Area& area) { return area->area_id; });
    return found == area_scene.end() ? nullptr : *found;
}

scene_data::Area scene_data::AddAreaHomeData(int areaid, const AreaScene& scene,
                                             const std::string& rotate) {
    auto area = Create<area_scene_data>();
    // Copies just what AreaScene holds; the area's id and rotation follow, and scene_icon keeps
    // its default.
    static_cast<AreaScene&>(*area) = scene;
    area->area_id = areaid;
    area->scene_rotate = rotate;
    // Earlier entries have to go, since Find returns the first match and would go on giving the
    // old scene.
    std::erase_if(area_scene, [&](const Area& before) { return before->area_id == areaid; });
    area_scene.push_back(area);
    return area;
}

} // namespace Mox_SceneHome
