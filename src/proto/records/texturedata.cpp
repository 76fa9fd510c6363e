/*
 * Describes texturedata as a Record; the constant TakeOff isn't among the fields.
 */
#include "proto/records/texturedata.h"

DESCRIBE(texturedata, Record,
         FIELDS(id, mapping_id, mapping_type_id, mapping_icon, mapping_url, mapping_jb,
                mapping_jb_origin, mapping_zs, mapping_zs_origin, haved))
