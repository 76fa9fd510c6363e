/*
 * Describes m_friend_list as a Record; each object is one person.
 */
#include "proto/records/m_friend_list.h"

namespace PersonView_Data {

DESCRIBE(m_friend_list, Record, FIELDS(user_id, nickname, cnickname, avatar, remark, type, is_top))

} // namespace PersonView_Data
