/*
 * Describes the short form of a user that other records nest.
 */
#include "proto/records/MasterData.h"

DESCRIBE(MasterData, Record,
         FIELDS(user_id, nickname, cnickname, avatar, follow, vip_level, vip_etime))
