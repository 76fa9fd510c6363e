/*
 * Describes the record by its two fields, under their member names.
 */
#include "room/RoomOnlineData.h"

DESCRIBE(RoomOnlineData, Record, FIELDS(room_id, online_count))
