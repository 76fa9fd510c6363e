// SceneDetailInfo: what the page about a scene shows.
#pragma once

class SceneDetailInfo : public Record {
    DESCRIBED(SceneDetailInfo)

    Text scene_id, scene_name, scene_desc, scene_bg;
    int scene_star = 0, scene_show_type = 0;
    Text scene_show_image;
    List<Text> scene_show, scene_banner;
    int zan_num = 0, zan_num_rate = 0, visit_num = 0, is_collect = 0, is_stared = 0, people_num = 0;
    Text scene_version;

    // What the server has, while it hears that the user likes or keeps it, or no longer; else 0.
    int agreedStar = 0, agreedCollect = 0;
};
