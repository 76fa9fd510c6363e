/*
 * Describes the five basic fields, to which ItemData adds its own.
 */
#include "proto/records/HGobjData.h"

DESCRIBE(HGobjData, Record, FIELDS(id, name, prefab, desc, num))
