/*
 * Describes the element's own fields; elementdatas and elementkeydatas are not among them.
 */
#include "proto/records/BaseElementItem.h"

DESCRIBE(BaseElementItem, ItemData,
         FIELDS(element_name, element_icon, element_desc, element_type, isnullscene, scenedata))
