// LRSUser: somebody with a seat at the fire, as far as this client may know them.
#pragma once

#include "games/werewolf/LRSTypes.h"

class LRSUser final : public Record {
    DESCRIBED(LRSUser)
    LRSUser(const std::string& userid, int sit) : userid(userid), sit(sit) {}

    bool isself = false;
    std::string userid;
    int sit = 0;                                  // 1 to 12
    eLRSIdentity identity = eLRSIdentity::Random; // until it is known
    bool ispolice = false;
    int status = 0;  // 1: out
    int Killed = 0;  // an LRSKilled
    int offline = 0; // 1: without a link

    // Only the user's own has these.
    int Poison = 1, Revival = 1;     // 2: used up
    Map<std::string, bool> Verified; // those whose card the seer has seen; true: a good one
    std::string Hunted;

    bool IsOut() const { return status == 1; }
    // Who was exiled as the fool stays at the table.
    bool IsAtTable() const {
        return !IsOut() ||
               (identity == eLRSIdentity::Idiot_baici && Killed == int(LRSKilled::ByVote));
    }
    bool IsLivingWolf() const { return identity == eLRSIdentity::Wolf && !IsOut(); }
};
