/*
 * Describes buildelementdata as a Record by naming its ten fields, all of them text.
 */
#include "proto/records/buildelementdata.h"

DESCRIBE(buildelementdata, Record,
         FIELDS(element_id, model_id, model_name, model_icon, model_prefab, model_point,
                element_type_id, element_sub_type_id, element_third_type_id, model_operate))
