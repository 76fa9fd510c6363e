// family_scene: a scene that can be put into an area of a home.
#pragma once

namespace Mox_SceneHome {

class family_scene : public Record {
    DESCRIBED(family_scene)

    Text scene_id;
    Text scene_name;
    Text scene_icon;
    Text scene_desc;
    Text scene_free;
    Text scene_jb; // the price in coins
    Text scene_jb_origin;
    Text scene_zs; // the price in diamonds
    Text scene_zs_origin;
    int scene_status = 0;
};

} // namespace Mox_SceneHome
