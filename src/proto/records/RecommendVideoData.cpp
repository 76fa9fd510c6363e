/*
 * Describes a recommended show, with a MasterData nested in it.
 */
#include "proto/records/RecommendVideoData.h"

DESCRIBE(RecommendVideoData, Record,
         FIELDS(post_id, topic_id, topic_name, album_id, album_url_show, album_url, content,
                star_num, create_time, master, show_id))
