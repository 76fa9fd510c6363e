/*
 * Reads the texts of an area by the name of the part, so that the same methods serve all seven
 * parts. TextOf looks the field up; GetBuilds parses it as JSON, while wall_belong_key and
 * GetExtendData read the field that has "_extend" behind its name.
 */
#include "home/record/AreaScene.h"

#include "net/http/SharedCall.h"

namespace Mox_SceneHome {

DESCRIBE(AreaScene, Record,
         FIELDS(scene_id, scene_type, scene_category, scene_direction, area_merge, scene_data_floor,
                scene_data_upfloor, scene_data_wall_front, scene_data_wall_behind,
                scene_data_wall_left, scene_data_wall_right, scene_data_wall_indoor,
                scene_data_floor_extend, scene_data_upfloor_extend, scene_data_wall_front_extend,
                scene_data_wall_behind_extend, scene_data_wall_left_extend,
                scene_data_wall_right_extend, scene_data_wall_indoor_extend))
DESCRIBE(scene_infor_data, AreaScene, FIELDS(element_data))

// "" of a part that there isn't.
static std::string TextOf(const AreaScene& scene, const std::string& field) {
    // "floor" reads scene_data_floor, and "floor_extend" reads scene_data_floor_extend. The lookup
    // goes by the field's name, so a renamed field has to keep this pattern.
    Any text = engine::GetField(scene, "scene_data_" + field);
    return text.Is<Text>() ? std::string(text.As<Text>()) : "";
}

AreaScene::Builds AreaScene::GetBuilds(const std::string& part) const {
    std::string text = TextOf(*this, part);
    if (text.empty())
        return {};
    auto builds = Json::Parse(text);
    // Text that can't be parsed gives the same empty list as a part without text; only the log
    // tells them apart.
    if (!builds) {
        Log::Warning(Format("{0} of the area {1}: {2}", part, scene_id, builds.error()));
        return {};
    }
    return SharedCall::Rows<BuildsData>(*builds);
}

std::string AreaScene::wall_belong_key(const std::string& part) const {
    return TextOf(*this, part + "_extend");
}

Map<std::string, int> AreaScene::GetExtendData(const std::string& part) const {
    Map<std::string, int> covered;
    for (const std::string& entry : engine::Split(wall_belong_key(part), "|")) {
        // "E200:2#x" loses "#x" first and is then split into the id E200 and the surface 2.
        auto pair = engine::Split(engine::Split(entry, "#")[0], ":");
        // An entry without a colon, or whose surface isn't an integer, is skipped, and the others
        // still count.
        if (auto surface = pair.size() > 1 ? engine::ParseInteger(pair[1]) : std::nullopt)
            covered.emplace(pair[0], int(*surface));
    }
    return covered;
}

} // namespace Mox_SceneHome
