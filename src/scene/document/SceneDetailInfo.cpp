/*
 * Tells the Record base which fields a scene's page has; agreedStar and agreedCollect aren't among
 * them.
 */
#include "scene/document/SceneDetailInfo.h"

DESCRIBE(SceneDetailInfo, Record,
         FIELDS(scene_id, scene_name, scene_desc, scene_bg, scene_star, scene_show_type,
                scene_show_image, scene_show, scene_banner, zan_num, zan_num_rate, visit_num,
                is_collect, is_stared, people_num, scene_version))
