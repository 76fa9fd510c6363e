/*
 * Describes messagelistdata, and includes MasterData, which the header only forward-declares.
 */
#include "proto/records/messagelistdata.h"

#include "proto/records/MasterData.h"

DESCRIBE(messagelistdata, Record, FIELDS(message_id, message_content, create_time, master, can_del))
