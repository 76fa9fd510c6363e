/*
 * Describes the record by its fields, spelled as the members are.
 */
#include "room/RoomPartyRandTimes.h"

DESCRIBE(RoomPartyRandTimes, Record, FIELDS(code, message, t, free_use, free_max, neeb_jb, need_zs))
