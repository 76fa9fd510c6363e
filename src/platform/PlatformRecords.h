// What the publisher's platform answers, and what it is given with payments and roles.
#pragma once

namespace tolvasdk {

class ErrorMsg : public Record {
    DESCRIBED(ErrorMsg)
    std::string tp, errMsg;
};

// Whoever has signed in. With the login, `open_id` says who it is to our server.
class UserInfo : public ErrorMsg {
    DESCRIBED(UserInfo)
    std::string uid, userName, token, age, extra, open_id, channel_user_id;
    int is_guest = 0;
};

class PayResult : public Record {
    DESCRIBED(PayResult)
    std::string orderId, cpOrderId, extra, message;
};

class PageResult : public Record {
    DESCRIBED(PageResult)
    std::string tp;
};

// The part of the screen that a camera hole takes, in pixels from each edge.
class NotchResult : public Record {
    DESCRIBED(NotchResult)
    bool hasNotch = false;
    int top = 0, bottom = 0, left = 0, right = 0;
};

class OrderInfo : public Record {
    DESCRIBED(OrderInfo)
    Text itemId, itemName, itemDesc;
    Text cpOrderId; // our own order
    Text callbackUrl, currency;
    int coin = 0, money = 0, num = 0;
    Text extra;
    int isTest = 0;
};

// The user as the platform knows players.
class RoleInfo : public Record {
    DESCRIBED(RoleInfo)
    Text serverId, serverName, roleId, roleName, roleLevel, vipLevel, roleBalance, roleGender,
        rolePower, roleCreateTime, partyId, partyName, professionId, profession, partyRoleId,
        partyRoleName, friendlist, appServerId;
};

// The device and the installation.
class QXPresetProperties : public Record {
    DESCRIBED(QXPresetProperties)
    std::string bundle_id, source_channel, ad_position, os, system_language;
    int screen_width = 0, screen_height = 0;
    std::string device_brand, cpu_name, device_model;
    int total_memory = 0, total_space = 0;
    std::string carrier, manufacture, network_type, os_version, app_version, distinct_id,
        zq_distinct_id, device_id;
    int device_level = 0;
    float refresh_rate = 0;
    std::string country, timezone, channel_device_id, op_id, op_game_id, sdk_ver, timezone_str,
        channel_sdk_ver;
    int is_simulator = 0;
};

} // namespace tolvasdk
