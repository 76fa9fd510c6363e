// UserTL: stamina, which entering scenes takes.
#pragma once

class UserTL : public Record {
    DESCRIBED(UserTL)

    int tl = 0;
    int tl_left_time = 0; // seconds until the next point
};
