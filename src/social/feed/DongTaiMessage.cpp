/*
 * Describes notices and their pages by the fields that are read.
 */
#include "social/feed/DongTaiMessage.h"

DESCRIBE(DongTaiMessage, Record,
         FIELDS(type, content, extend, create_time, message_id, master, type_desc, album_type,
                album_url))
DESCRIBE(DongTaiMessageList, Record, FIELDS(page, pageSize, total, list))
