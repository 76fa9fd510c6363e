/*
 * Works out how a structure is paid for and reads its builds from JSON. The kind of payment
 * follows from which price text is above 0, and Cost gives back the text of that kind.
 */
#include "home/record/SceneHomeExtendItemData.h"

#include "net/http/SharedCall.h"

DESCRIBE(SceneHomeExtendItemData, Record,
         FIELDS(id, area_id, pos_node, preset_name, preset_icon, preset_element, wall_front,
                wall_behind, wall_left, wall_right, preset_ad, preset_zs, preset_jb, status,
                wall_belong, element_data))

SceneHomeExtendItemData::Price SceneHomeExtendItemData::consume() const {
    auto costs = [](const Text& price) { return engine::ToFloat(std::string(price)) > 0; };
    // The order decides when several prices are set: a preset_ad of "1" beside a preset_jb of "50"
    // gives Film, and Cost is then empty.
    return costs(preset_ad) ? Film : costs(preset_jb) ? Coins : costs(preset_zs) ? Diamonds : Free;
}

std::string SceneHomeExtendItemData::Cost() const {
    Price price = consume();
    return price == Coins ? preset_jb : price == Diamonds ? preset_zs : Text();
}

SceneHomeExtendItemData::Builds SceneHomeExtendItemData::build_elements(
    const std::string& wall) const {
    // Any name that isn't one of the four walls gives the structure's own builds, not an empty
    // list.
    const Text& text = wall == "wall_front"    ? wall_front
                       : wall == "wall_behind" ? wall_behind
                       : wall == "wall_left"   ? wall_left
                       : wall == "wall_right"  ? wall_right
                                               : preset_element;
    if (text.empty())
        return {};
    auto builds = Json::Parse(std::string(text));
    if (!builds) {
        Log::Warning(Format("the structure {0}: {1}", id, builds.error()));
        return {};
    }
    return SharedCall::Rows<BuildsData>(*builds);
}
