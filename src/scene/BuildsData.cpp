/*
 * Describes the BuildsData record by naming its fields.
 */
#include "scene/BuildsData.h"

DESCRIBE(BuildsData, Record,
         FIELDS(type, id, pos, erot, sca, bag_id, material, maincolor, guid, lightdata,
                objcomponents, name, buildsDatas, w))
