/*
 * Describes the record of a room page by its field names.
 */
#include "scene/RefreshListData.h"

DESCRIBE(RefreshListData, Record, FIELDS(begin, page, pageSize, total, pageMax, room_list))
