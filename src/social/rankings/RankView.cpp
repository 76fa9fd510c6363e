/*
 * Names the fields of an entry that a reply fills, and picks its picture by type_id, which isn't
 * one of them.
 */
#include "social/rankings/RankView.h"

DESCRIBE(RankView, Record,
         FIELDS(room_id, scene_icon, mould_url, video_url, video_url_show, scene_score, scene_renci,
                master))

std::string RankView::Picture() const {
    return type_id == Scene ? scene_icon : type_id == Mould ? mould_url : video_url_show;
}
