/*
 * Describes a plain record of texts and lists its three fields.
 */
#include "media/VideoScene_Info.h"

DESCRIBE(VideoScene_Info, Record, FIELDS(scene_id, scene_name, scene_icon))
