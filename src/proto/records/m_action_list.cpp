/*
 * Describes the answer and its entries: m_action_list holds a list of shared action_list_data,
 * which build on ItemData.
 */
#include "proto/records/m_action_list.h"

namespace PersonView_Data {

DESCRIBE(action_list_data, ItemData,
         FIELDS(action_id, action_name, action_desc, action_icon, action_file, action_trans,
                action_camera))
DESCRIBE(m_action_list, Record, FIELDS(code, message, t, action_list))

} // namespace PersonView_Data
