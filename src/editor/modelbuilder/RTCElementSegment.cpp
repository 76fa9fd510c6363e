/*
 * Registers every field of the record, the locally set isofficial included, with the description
 * that Record works from.
 */
#include "editor/modelbuilder/RTCElementSegment.h"

DESCRIBE(RTCElementSegment, Record,
         FIELDS(element_id, element_type_id, element_sub_type_id, element_third_type_id,
                element_name, model_icon, model_prefab, element_style, element_shard, element_mesh,
                model_shard, is_draft, model_prefab_json, element_jb, isofficial))
