/*
 * Describes savescenedata as a Record by naming its fields. The switches ispublic and is_open are
 * texts, whereas release is a bool.
 */
#include "proto/records/savescenedata.h"

DESCRIBE(savescenedata, Record,
         FIELDS(scene_id, element_ids, mapping_ids, scene_data, scene_name, scene_desc, scene_icon,
                type_id, type_sub_id, style_id, ispublic, is_open, is_sell, scene_jb, scene_zs,
                scene_sell_sdate, scene_sell_edate, scene_banner, scene_show, auto_open,
                family_guide, release))
