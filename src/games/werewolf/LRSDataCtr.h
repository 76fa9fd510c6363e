// LRSDataCtr: who sits at the fire, and what this client knows of them. Whoever changes something here says so on
// LRSmessages.
#pragma once

#include "core/Singleton.h"
#include "games/table/Seated.h"
#include "games/werewolf/LRSUser.h"

class LRSDataCtr final : public CSingletion<LRSDataCtr>, public Seated<LRSUser> {
    DESCRIBED(LRSDataCtr)
    LRSDataCtr();

    int SeatOf(const std::string& userid) const; // 0 without one
    bool IsSelf(eLRSIdentity identity) const;    // whether the user's card is this one

    // "" is the user.
    Shared<LRSUser> GetIdentity(const std::string& userid = "") const;
    Shared<LRSUser> SetIdentity(const std::string& userid,
                                std::uint32_t Identity); // bits; none keeps the role
    Shared<LRSUser> SetPolice(const std::string& userid, bool ispolice);

    Shared<LRSUser> SetStatus(const std::string& userid, bool isdead) {
        return Set(userid, &LRSUser::status, isdead);
    }
    void SetKilled(const std::string& userid, LRSKilled killed) {
        Set(userid, &LRSUser::Killed, killed);
    }
    void SetOffline(const std::string& userid, int offline);
    void UseredPosion();
    void UseredRevival();
    void SetHunted(const std::string& targetid);
    void Verifed(const std::string& targetid, bool isgood);

    std::string SeatsTaken() const; // "5/12"
    void Reset(bool) { Clear(); }

private:
    void OnSeat(const LRSUser& user, bool isTaken) override;
    void UseUp(int LRSUser::* potion);
};
