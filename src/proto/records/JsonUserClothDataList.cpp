/*
 * Describes the piece, its model and its sale numbers as one flat record, in the order of the
 * class.
 */
#include "proto/records/JsonUserClothDataList.h"

DESCRIBE(JsonUserClothDataList, Record,
         FIELDS(element_id, element_type_id, element_sub_type_id, element_third_type_id,
                element_name, element_level, element_transshape, element_desc, model_id, model_name,
                model_icon, model_prefab, model_color_chose, model_mapping, model_mapping_part,
                sell_num, sell_out))
