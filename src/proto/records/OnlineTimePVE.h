// OnlineTimePVE: the rewards for being online, step by step.
#pragma once

#include "proto/records/RewardData.h"

class OnlineTimePVE : public Record {
    DESCRIBED(OnlineTimePVE)

    class OnlineListClass : public Record {
        DESCRIBED(OnlineListClass)

        Text online_id, online_name, online_icon;
        Text online_time; // seconds that it takes
        Shared<RewardData> reward;
        int status = 0; // 0 to come, 1 reached, 2 claimed
    };

    Text online_id;      // "0" nothing to show, "-1" all done
    int online_time = 0; // seconds online so far
    List<Shared<OnlineListClass>> online_list;
};
