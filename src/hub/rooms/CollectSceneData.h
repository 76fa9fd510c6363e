// CollectSceneData: a room that the user has been to, or likes.
#pragma once

class CollectSceneData : public Record {
    DESCRIBED(CollectSceneData)

    Text room_id, scene_id, scene_name;
    int room_type = 0;
    Text scene_banner, scene_icon, room_icon, room_name;
    int is_collect = 0, visit_num = 0, zan_num = 0, people_num = 0;

    // Not sent: full while the user likes it, empty once they no longer do.
    enum class Heart { Hidden, Full, Empty };
    Heart heart = Heart::Hidden;
};

class CollectSceneList : public Record { // a page of them
    DESCRIBED(CollectSceneList)

    int page = 0, pageSize = 0, total = 0;
    List<Shared<CollectSceneData>> list;
};
