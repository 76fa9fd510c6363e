// RoomPartyRandTimes: how often the user may still look for somebody by chance today.
#pragma once

class RoomPartyRandTimes : public Record {
    DESCRIBED(RoomPartyRandTimes)

    int code = 0;
    Text message;
    int t = 0;
    int free_use = 0, free_max = 0; // free chances: used, in all
    int neeb_jb = 0, need_zs = 0;   // the price of another in coins or diamonds
};
