// savescenedata: what somebody says of a place of theirs when they save it: its name, who may enter, what it costs.
// ReleaseSceneForm calls it its own.
#pragma once

class savescenedata final : public Record {
    DESCRIBED(savescenedata)

    Text scene_id, element_ids, mapping_ids, scene_data;
    Text scene_name, scene_desc, scene_icon;
    Text type_id, type_sub_id, style_id;
    Text ispublic, is_open; // "1": others find it, can enter it
    Text is_sell, scene_jb, scene_zs, scene_sell_sdate, scene_sell_edate;
    Text scene_banner, scene_show; // pictures, a film
    Text auto_open;
    int family_guide = 0; // of a home: the task at which its guide is
    bool release = false;
};
