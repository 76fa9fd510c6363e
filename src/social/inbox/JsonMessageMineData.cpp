/*
 * Lists the described fields of an inbox page and of its rows; isOnlyHere is not among them.
 */
#include "social/inbox/JsonMessageMineData.h"

DESCRIBE(JsonMessageMineList, Record,
         FIELDS(type, sub_type, icon_url, content, content_format, content_params, create_time,
                noread, user_id, title, nodisturb, sort, isfrom, is_online, received))
DESCRIBE(JsonMessageMineData, Record, FIELDS(page, pageSize, total, pageMax, list))
