/*
 * Names the fields by which a ClothElementData is described; one added to the class has to be
 * added here too.
 */
#include "avatar/record/ClothElementData.h"

DESCRIBE(ClothElementData, Record,
         FIELDS(element_id, element_type_id, element_sub_type_id, element_third_type_id,
                element_name, element_level, element_transshape, element_desc, model_id, model_name,
                model_icon, model_prefab, element_sort, model_mask, model_mesh, element_status,
                element_status_name, visit_num))
