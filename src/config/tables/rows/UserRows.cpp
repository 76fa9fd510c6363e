/*
 * Describes the records about users, levels, privileges and parties, each by its base Record and
 * all its members' names in declaration order. The structs and these lists are kept in step by
 * hand.
 */
#include "config/tables/rows/UserRows.h"

// Six names for the six members of the struct; a seventh column would have to be added here as
// well as there.
DESCRIBE(CFG_Vantor_Tag, Record, FIELDS(id, tag_id, tag_name, tag_icon, tag_desc, tag_status))
DESCRIBE(CFG_Vantor_avatar_sys, Record, FIELDS(id, avatar_id, avatar_url, avatar_status))
DESCRIBE(CFG_Vantor_User_Level, Record, FIELDS(id, user_level, level_icon, total_time))
DESCRIBE(CFG_vantor_VIPLevel, Record,
         FIELDS(id, vip_level, vip_name, vip_color, vip_icon, vip_bg, vip_growth, vip_power,
                vip_power_next, vip_status, vip_avatar_frame))
DESCRIBE(CFG_vantor_VIP_Prerogative, Record,
         FIELDS(id, power_id, power_type, power_name, power_icon, power_desc, open_level,
                power_status, power_title, power_remark, power_show, power_extend))
DESCRIBE(CFG_Vantor_Party_Type, Record,
         FIELDS(id, party_type_id, party_type_name, party_type_icon, party_type_desc, status))
DESCRIBE(CFG_Vantor_Party_Topic, Record,
         FIELDS(id, party_topic_id, party_topic_name, party_topic_icon, party_topic_desc, status))
DESCRIBE(CFG_Vantor_Shield_Word, Record, FIELDS(id, word))
DESCRIBE(CFG_Vantor_Free_JD_Config, Record, FIELDS(id, type, name, icon, state))
