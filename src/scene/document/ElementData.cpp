/*
 * Answers what a thing of the catalogue costs, whether it can be edited and how large it is. The
 * record keeps prices, categories and sizes as text, so each method compares or parses them when
 * it is asked, and stores nothing.
 */
#include "scene/document/ElementData.h"

#include <algorithm>

DESCRIBE(ElementData, Record,
         FIELDS(element_id, element_name, element_desc, element_buy_type, element_jb, element_zs,
                element_category, element_type_id, element_sub_type_id, element_third_type_id,
                element_gender, load_level, model_id, model_name, model_icon, model_shard,
                model_prefab_type, model_prefab, model_operate, model_mesh, model_mapping,
                model_mapping_json, model_mask, model_components, bag_id, haved, usable, goods_id,
                model_size, family_structure))

ElementData::Cost ElementData::Price() const {
    // Coins win if both prices are given. "0" coins with "30" diamonds cost 30 diamonds, while "0"
    // and "0" cost 250 coins.
    constexpr int usual = 250;
    const int coins = engine::ToInt(element_jb), diamonds = engine::ToInt(element_zs);
    if (coins <= 0 && diamonds > 0)
        return {.diamonds = diamonds};
    return {.coins = coins > 0 ? coins : usual};
}

bool ElementData::isdmmshape() const {
    static constexpr std::string_view shapes[] = {"4",  "5",  "7",  "10", "14",  "15", "16", "17",
                                                  "18", "19", "20", "21", "22",  "24", "25", "26",
                                                  "27", "29", "30", "70", "118", "119"};
    return std::ranges::any_of(shapes, [this](std::string_view shape) { return Is(shape); });
}

bool ElementData::caneditor(bool ugc) const {
    // A floor or a "33" needs `ugc`, but a model_operate of "1" refuses in either case.
    return (ugc || !(Is("33") || isfloor())) && std::string_view(model_operate) != "1";
}

Vector2 ElementData::getmodelmesh() const {
    auto parts = engine::Split(model_mesh, "*");
    auto x = engine::ParseInteger(parts[0]), y = engine::ParseInteger(parts.back());
    // "3*4" gives (3, 4); "3", "3*4*5" and "3*x" give zero.
    return parts.size() == 2 && x && y ? Vector2{float(*x), float(*y)} : Vector2();
}

std::string ElementData::DecObjectSelect() const {
    return Format("{0}_{1}_{2}", std::string(element_type_id), std::string(element_sub_type_id),
                  std::string(element_third_type_id));
}
