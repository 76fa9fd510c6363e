// AreaScene: what can stand in an area of a home, part by part: the floor, the slab above it, four walls, and what is
// between them. Its places are relative to the area, so that it fits into any.
#pragma once

#include "scene/document/BuildsData.h"
#include "scene/document/ElementData.h"

namespace Mox_SceneHome {

// In the order in which they are told. The last has everything that isn't a part of the room.
inline constexpr const char* HomeParts[] = {"floor",     "upfloor",    "wall_front", "wall_behind",
                                            "wall_left", "wall_right", "wall_indoor"};

class AreaScene : public Record {
    DESCRIBED(AreaScene)
    using Builds = List<Shared<BuildsData>>;

    Text scene_id;
    Text scene_type;     // "1": another area can stand on it
    Text scene_category; // "2": it needs no room around it
    Text scene_direction;
    int area_merge = 0; // 0: nobody has changed it, else it is kept with the home
    Text scene_data_floor, scene_data_upfloor, scene_data_wall_front, scene_data_wall_behind,
        scene_data_wall_left, scene_data_wall_right, scene_data_wall_indoor; // JSON
    Text scene_data_floor_extend, scene_data_upfloor_extend, scene_data_wall_front_extend,
        scene_data_wall_behind_extend, scene_data_wall_left_extend, scene_data_wall_right_extend,
        scene_data_wall_indoor_extend;

    Builds GetBuilds(const std::string& part) const;
    // What `w` says of things that belong to this wall, and go with it.
    std::string wall_belong_key(const std::string& part) const;
    // Which pieces of that part are covered together, by their catalogue ids, and on which of their surfaces, from 1
    // on: "E100:1|E200:2#x".
    Map<std::string, int> GetExtendData(const std::string& part) const;
};

// One that is offered, with the catalogue entries of all its things.
class scene_infor_data final : public AreaScene {
    DESCRIBED(scene_infor_data)
    List<Shared<ElementData>> element_data;
};

} // namespace Mox_SceneHome
