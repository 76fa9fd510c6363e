/*
 * Describes WayPointData as a Record with a single field, the vector v3.
 */
#include "proto/records/WayPointData.h"

DESCRIBE(WayPointData, Record, FIELDS(v3))
