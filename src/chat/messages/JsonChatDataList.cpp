/*
 * Names the fields of two records, a chat message and the person whom it holds as master.
 */
#include "chat/messages/JsonChatDataList.h"

DESCRIBE(JsonChat_Master, Record,
         FIELDS(user_id, nickname, cnickname, avatar, vip_level, vip_etime))
DESCRIBE(JsonChatDataList, Record,
         FIELDS(message_id, sub_type, master, content, content_format, content_params, extend,
                isfrom, received, create_time, title, event_type))
