// UserRows: what users are and choose: interests, pictures, levels, parties.
#pragma once

// Keeps the config of interests, pictures, levels, privileges, parties and shielded words as plain
// records. Every column is Text, so levels and totals need converting before they are compared.
struct CFG_Vantor_Tag final : Record {
    DESCRIBED(CFG_Vantor_Tag)
    Text id, tag_id, tag_name, tag_icon, tag_desc, tag_status;
};

struct CFG_Vantor_avatar_sys final : Record {
    DESCRIBED(CFG_Vantor_avatar_sys)
    Text id, avatar_id, avatar_url, avatar_status;
};

struct CFG_Vantor_User_Level final : Record {
    DESCRIBED(CFG_Vantor_User_Level)
    Text id, user_level, level_icon, total_time;
};

struct CFG_vantor_VIPLevel final : Record {
    DESCRIBED(CFG_vantor_VIPLevel)
    Text id, vip_level, vip_name, vip_color, vip_icon, vip_bg, vip_growth, vip_power,
        vip_power_next, vip_status, vip_avatar_frame;
};

// open_level is Text, as vip_level is in CFG_vantor_VIPLevel. Compare the two as numbers: as
// strings, "10" comes before "9", and level 10 would seem too low for a privilege of level 9.
struct CFG_vantor_VIP_Prerogative final : Record {
    DESCRIBED(CFG_vantor_VIP_Prerogative)
    Text id, power_id, power_type, power_name, power_icon, power_desc, open_level, power_status,
        power_title, power_remark, power_show, power_extend;
};

struct CFG_Vantor_Party_Type final : Record {
    DESCRIBED(CFG_Vantor_Party_Type)
    Text id, party_type_id, party_type_name, party_type_icon, party_type_desc, status;
};

// Has the same shape as CFG_Vantor_Party_Type under another prefix; both end in a plain status.
struct CFG_Vantor_Party_Topic final : Record {
    DESCRIBED(CFG_Vantor_Party_Topic)
    Text id, party_topic_id, party_topic_name, party_topic_icon, party_topic_desc, status;
};

struct CFG_Vantor_Shield_Word final : Record {
    DESCRIBED(CFG_Vantor_Shield_Word)
    Text id, word;
};

struct CFG_Vantor_Free_JD_Config final : Record {
    DESCRIBED(CFG_Vantor_Free_JD_Config)
    Text id, type, name, icon, state;
};
