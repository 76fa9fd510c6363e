/*
 * Answers questions about the places of a home: which floor one is on, how many floors there are,
 * and which place has a given id or position. The floor follows from the height in area_pos.
 */
#include "home/record/family_area.h"

#include <algorithm>

namespace Mox_SceneHome {

DESCRIBE(family_area::area_list_data, Record,
         FIELDS(area_id, area_name, area_desc, area_star, area_jb, area_zs, area_pos))
DESCRIBE(family_area, Record, FIELDS(area_open, area_star, area_list))

int family_area::area_list_data::Floor() const {
    constexpr float height = 6;
    // A y of 0 gives floor 1 and a y of 6 gives floor 2; 7.5 is cut down to 2 as well.
    return int(getareapos().y / height) + 1;
}

bool family_area::canunlock(int floor) const {
    return std::ranges::any_of(area_list, [&](const Area& area) {
        return area->Floor() == floor && engine::ToInt(area->area_star) < area_star;
    });
}

int family_area::Floors() const {
    // Starting at 1 gives an empty list one floor.
    int highest = 1;
    for (const auto& area : area_list)
        highest = std::max(highest, area->Floor());
    return highest;
}

family_area::Area family_area::Find(int areaid) const {
    auto found = std::ranges::find(area_list, areaid, [](const Area& area) { return area->Id(); });
    return found == area_list.end() ? nullptr : *found;
}
family_area::Area family_area::FindAt(Vector3 place) const {
    auto found =
        std::ranges::find(area_list, place, [](const Area& area) { return area->getareapos(); });
    return found == area_list.end() ? nullptr : *found;
}

} // namespace Mox_SceneHome
