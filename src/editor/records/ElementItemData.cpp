/*
 * Lists the catalogue element's own fields by name, on top of those of BaseElementItem; there's no
 * logic here.
 */
#include "editor/records/ElementItemData.h"

DESCRIBE(ElementItemData, BaseElementItem,
         FIELDS(model_id, model_name, model_icon, model_prefab, model_point, element_level,
                element_transshape, element_price, element_price_origin, element_free,
                element_status, element_url, type_id, type_sub_id, type_third_id, action_change))
