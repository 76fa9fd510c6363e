/*
 * Describes what ItemData adds to HGobjData, without its two shared pointers.
 */
#include "proto/records/ItemData.h"

DESCRIBE(ItemData, HGobjData, FIELDS(icon, bag_id, scene_id))
