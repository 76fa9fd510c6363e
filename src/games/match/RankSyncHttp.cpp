/*
 * Describes the ranking's records by field and builds the user's own row from the ranking's totals
 * and their account.
 */
#include "games/match/RankSyncHttp.h"

#include "config/account/MainAccountData.h"

DESCRIBE(RankSyncHttp::RankSyncHttpMaster, Record, FIELDS(user_id, nickname, avatar))
DESCRIBE(RankSyncHttp::RankSyncHttpItem, Record,
         FIELDS(master, user_rank, user_time, user_pos, user_score))
DESCRIBE(RankSyncHttp, Record, FIELDS(rank_list, user_rank, user_time, user_pos, user_score))

Shared<RankSyncHttp::RankSyncHttpItem> RankSyncHttp::Own() const {
    // -1 is also the default, so a ranking without this field gives no row.
    if (user_rank == -1)
        return {};
    auto own = Create<RankSyncHttpItem>();
    own->master = Create<RankSyncHttpMaster>();
    // Only the nickname is filled in; user_id and avatar stay empty.
    own->master->nickname = MainAccountData::Instance()->userBase->nickname;
    own->user_rank = user_rank;
    own->user_time = user_time;
    own->user_pos = user_pos;
    own->user_score = user_score;
    return own;
}
