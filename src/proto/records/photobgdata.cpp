/*
 * Describes photobgdata as a Record, with both its picture and scene fields.
 */
#include "proto/records/photobgdata.h"

DESCRIBE(photobgdata, Record,
         FIELDS(id, type, type_name, url, icon, prefab, font_size, font_count, isscene, scene_name,
                scene_id, state))
