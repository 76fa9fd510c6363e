/*
 * Describes the fields of the list and of its nested entries.
 */
#include "proto/records/Action_SysList.h"

DESCRIBE(Action_SysList::Action_Sys, Record,
         FIELDS(action_id, action_name, action_desc, action_icon, action_file, action_trans,
                action_json))
DESCRIBE(Action_SysList, Record, FIELDS(action_list))
