/*
 * Describes seeddata as a Record; seed_id is a number, bag_id a text.
 */
#include "proto/records/seeddata.h"

DESCRIBE(seeddata, Record, FIELDS(bag_id, seed_id, seed_name, seed_icon, seed_desc))
