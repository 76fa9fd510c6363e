/*
 * Names the fields by which replies about looks, kinds of clothes, pages of pieces and moves are
 * described. Records nest: a sub type lists its third types in childrens, a page its pieces in
 * element_list, and m_action_list its moves, whose own class is described separately.
 */
#include "avatar/record/MouldReplies.h"

namespace VantaClient {

DESCRIBE(UserMouldImageData, Record,
         FIELDS(mould_id, mould_name, mould_gender, mould_icon, mould_status))
DESCRIBE(UserMouldSystem, Record, FIELDS(mould_id, mould_icon, mould_data, mould_action))
DESCRIBE(UserElementThirdTypeData, Record,
         FIELDS(element_third_type_id, element_third_type_name, element_third_type_icon, new_num))
DESCRIBE(UserElementSubTypeData, Record,
         FIELDS(element_type_id, element_sub_type_id, element_sub_type_icon, element_sub_type_name,
                new_num, childrens))
DESCRIBE(UserPageElementData, Record, FIELDS(page, pageSize, total, element_list))
DESCRIBE(m_action_list::action_list_data, Record,
         FIELDS(action_id, action_name, action_desc, action_icon, action_file, action_trans,
                action_camera))
DESCRIBE(m_action_list, Record, FIELDS(action_list))

} // namespace VantaClient
