/*
 * Describes the fields of a placed element, whose `buildsDatas` nest further ones.
 */
#include "scene/document/BuildsData.h"

#include "components/lighting/LightData.h"

DESCRIBE(BuildsData, Record,
         FIELDS(type, id, pos, erot, sca, bag_id, material, maincolor, uncoloured, guid, lightdata,
                objcomponents, name, buildsDatas, w))
