/*
 * Describes ten fields, all texts, even url_size and status.
 */
#include "proto/records/UGCGuideVideoData.h"

DESCRIBE(UGCGuideVideoData, Record,
         FIELDS(id, scene_id, category_id, category_name, type, url, url_img, url_size, content,
                status))
