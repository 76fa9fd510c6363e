// SceneListData: one of the user's scenes, and what scenes can be.
#pragma once

class SceneListData : public Record {
    DESCRIBED(SceneListData)

    Text scene_id, room_id, scene_type_id, scene_sub_type_id, scene_name;
    Text scene_home; // "1": the user's home
    Text scene_desc, scene_icon;
    Text scene_status; // "0" draft, "1" under review, "2" private, "3" public
    Text scene_status_name;
    Text scene_sort; // "0": not pinned
    Text scene_source, scene_source_name, scene_score;
    int is_new = 0, visit_num = 0;
};

class SceneTypesData : public Record {
    DESCRIBED(SceneTypesData)

    Text scene_type_id, scene_sub_type_id, scene_sub_type_name;
};

class SceneStypleIDData : public Record {
    DESCRIBED(SceneStypleIDData)

    Text scene_style_id, scene_style_name;
};
