/*
 * Describes the reward steps and the record that lists them.
 */
#include "proto/records/OnlineTimePVE.h"

DESCRIBE(OnlineTimePVE::OnlineListClass, Record,
         FIELDS(online_id, online_name, online_icon, online_time, reward, status))
DESCRIBE(OnlineTimePVE, Record, FIELDS(online_id, online_time, online_list))
