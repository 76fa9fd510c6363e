/*
 * Describes the four fields of a shelf on top of Record.
 */
#include "components/screens/VideoCategory.h"

DESCRIBE(VideoCategory, Record,
         FIELDS(video_category_id, video_category_name, video_category_icon, video_category_desc))
