// RankSyncHttp: a ranking as the API tells it: who did best, and how the user did.
#pragma once

class RankSyncHttp final : public Record {
    DESCRIBED(RankSyncHttp)

    class RankSyncHttpMaster final : public Record {
        DESCRIBED(RankSyncHttpMaster)
        Text user_id, nickname, avatar;
    };
    class RankSyncHttpItem final : public Record {
        DESCRIBED(RankSyncHttpItem)
        Shared<RankSyncHttpMaster> master;
        int user_rank = 0;
        int user_time = 0; // seconds, in level parkour hundredths
        int user_pos = 0;
        int user_score = 0;
    };

    List<Shared<RankSyncHttpItem>> rank_list;
    int user_rank = -1; // the user has none
    int user_time = 0, user_pos = 0, user_score = 0;

    Shared<RankSyncHttpItem> Own() const; // the user's own row; none without a rank
};
