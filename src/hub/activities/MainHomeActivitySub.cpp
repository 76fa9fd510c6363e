/*
 * Names the fields of an activity and its extras for the record system, and works out by the
 * server's clock how long an activity still runs.
 */
#include "hub/activities/MainHomeActivitySub.h"

#include "config/account/MainAccountData.h"
#include "util/ConstantUtils.h"

DESCRIBE(BlindBoxSubReward, Record,
         FIELDS(blind_box_id, blind_box_level, blind_box_name, blind_box_icon, blind_box_exchange,
                exchange_jb, exchange_zs, blind_box_draw))
DESCRIBE(MainHomeActivitySubExtend, Record, FIELDS(type, one, ten, join_times, goods, icons, list))
DESCRIBE(MainHomeActivitySub, Record,
         FIELDS(activity_id, activity_type, activity_sub_type, activity_name, activity_icon,
                activity_desc, activity_sdate, activity_edate, activity_extend))

std::chrono::seconds MainHomeActivitySub::TimeLeft() const {
    // An end of 0 or less counts as none and gives 0 seconds. One that passed a minute ago gives
    // -60, and the activity list is asked for again on such a negative value.
    long long end = engine::ToLong(activity_edate);
    if (end <= 0)
        return {};
    auto now = ConstantUtils::TransTime(std::uint64_t(MainAccountData::Instance()->ServerTime()));
    return std::chrono::duration_cast<std::chrono::seconds>(
        ConstantUtils::TransTime(std::uint64_t(end)) - now);
}
