// scene_data: the user's home as the server keeps it: which scene each area has, and how all of it stood when it was
// saved last.
#pragma once

#include "home/record/AreaScene.h"

namespace Mox_SceneHome {

// An area that was saved, with places in the world.
class area_home_data final : public Record {
    DESCRIBED(area_home_data)
    using Builds = AreaScene::Builds;

    int area_id = 0;
    Builds scene_data_floor, scene_data_upfloor, scene_data_wall_front, scene_data_wall_behind,
        scene_data_wall_left, scene_data_wall_right, scene_data_wall_indoor;

    Builds& PartOf(const std::string& part); // one of HomeParts
};

class scene_data final : public Record {
    DESCRIBED(scene_data)

    class area_scene_data final : public AreaScene {
        DESCRIBED(area_scene_data)
        int area_id = 0;
        Text scene_rotate; // degrees
        Text scene_icon;
    };
    using Area = Shared<area_scene_data>;

    List<Area> area_scene;
    Text home_scene; // JSON of all area_home_data; "" when it was never saved
    List<Shared<ElementData>> element_data; // of the scenes that nobody has changed
    int family_guide = 0;                   // the next task of the guide to decorating

    static constexpr int GuideTasks = 8;
    bool isguide() const { return family_guide < GuideTasks; }
    List<Shared<area_home_data>> GetAreaHomeData() const;
    Area Find(int areaid) const; // none when nothing was put there
    // That area has this scene from now on.
    Area AddAreaHomeData(int areaid, const AreaScene& scene, const std::string& rotate);
};

} // namespace Mox_SceneHome
