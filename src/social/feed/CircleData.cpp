/*
 * Registers the feed's records with their base types and the fields named for each. CircleData
 * names none of its own: `told` is set on the phone when the object is made.
 */
#include "social/feed/CircleData.h"

DESCRIBE(CirCleShowBase, Record,
         FIELDS(post_id, type, topic_id, topic_name, album_id, album_url_show, album_url, album_wav,
                img_extra, location, content, extend, show_id, element, star_num, comment_num,
                forward_num, source, create_time, master, rank_type, rank, stared, collected, width,
                height, scene_info))
DESCRIBE(CircleData, CirCleShowBase)
DESCRIBE(CircleList, Record, FIELDS(page, pageSize, total, reset, list))
DESCRIBE(PostList, Record, FIELDS(page, pageSize, pageMax, total, list))
DESCRIBE(CircleShow, Record, FIELDS(code, message, t, post_list))
DESCRIBE(DongTaiData, Record, FIELDS(id, dongtaiData, data))
