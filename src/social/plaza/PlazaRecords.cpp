/*
 * Lists, for each plaza record, the members that are described by name; a member added in the
 * header needs an entry here too.
 */
#include "social/plaza/PlazaRecords.h"

DESCRIBE(FriendState, Record,
         FIELDS(state_id, state_type_id, state_content, state_name, create_time))
DESCRIBE(ModelSetFriend, Record, FIELDS(mould_wear, mould_body, mould_face))
DESCRIBE(FruendList, Record,
         FIELDS(user_id, nickname, cnickname, avatar, remark, is_top, online, state, mould))
DESCRIBE(FriendClassListInfo, Record, FIELDS(page, pageMax, state, mould, list))
DESCRIBE(CommentList, Record, FIELDS(content, create_time, master))
