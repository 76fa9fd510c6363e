// RecommendVideoData: a show of avatars that the server recommends.
#pragma once

#include "proto/records/MasterData.h"

class RecommendVideoData final : public Record {
    DESCRIBED(RecommendVideoData)

    Text post_id, topic_id, topic_name, album_id;
    Text album_url_show; // the cover
    Text album_url;      // the film
    Text content;
    int star_num = 0; // likes
    int create_time = 0;
    Shared<MasterData> master;
    Text show_id;
};
