/*
 * Describes UserClothElementData as a Record by naming its fields in the order of declaration.
 * Prices and ids are listed as text, while haved, isnew and useable are ints.
 */
#include "proto/records/UserClothElementData.h"

namespace VantaClient {

DESCRIBE(UserClothElementData, Record,
         FIELDS(element_id, element_name, element_level, element_transshape, element_desc,
                element_type_id, element_sub_type_id, element_third_type_id, model_id, model_name,
                model_icon, model_prefab, model_mapping, model_mapping_json, element_status,
                element_status_name, haved, isnew, useable, model_mask, goods_id, element_jb,
                element_zs, element_gender, element_adv, model_action))

} // namespace VantaClient
