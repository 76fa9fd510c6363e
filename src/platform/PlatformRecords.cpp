#include "platform/PlatformRecords.h"

namespace tolvasdk {

// UserInfo builds on this one, so a user who signs in carries tp and errMsg as well.
DESCRIBE(ErrorMsg, Record, FIELDS(tp, errMsg))
DESCRIBE(UserInfo, ErrorMsg,
         FIELDS(uid, userName, token, age, extra, open_id, channel_user_id, is_guest))
DESCRIBE(PayResult, Record, FIELDS(orderId, cpOrderId, extra, message))
DESCRIBE(PageResult, Record, FIELDS(tp))
DESCRIBE(NotchResult, Record, FIELDS(hasNotch, top, bottom, left, right))
DESCRIBE(OrderInfo, Record,
         FIELDS(itemId, itemName, itemDesc, cpOrderId, callbackUrl, currency, coin, money, num,
                extra, isTest))
DESCRIBE(RoleInfo, Record,
         FIELDS(serverId, serverName, roleId, roleName, roleLevel, vipLevel, roleBalance,
                roleGender, rolePower, roleCreateTime, partyId, partyName, professionId, profession,
                partyRoleId, partyRoleName, friendlist, appServerId))
DESCRIBE(QXPresetProperties, Record,
         FIELDS(bundle_id, source_channel, ad_position, os, system_language, screen_width,
                screen_height, device_brand, cpu_name, device_model, total_memory, total_space,
                carrier, manufacture, network_type, os_version, app_version, distinct_id,
                zq_distinct_id, device_id, device_level, refresh_rate, country, timezone,
                channel_device_id, op_id, op_game_id, sdk_ver, timezone_str, channel_sdk_ver,
                is_simulator))

} // namespace tolvasdk
