// LRSDataCtr: who sits at the fire, and what this client knows of them. Whoever changes something here says so on
// LRSmessages.
#pragma once

#include "core/Singleton.h"
#include "games/werewolf/LRSUser.h"

class LRSDataCtr final : public CSingletion<LRSDataCtr> {
    DESCRIBED(LRSDataCtr)
    LRSDataCtr();

    Map<std::string, Shared<LRSUser>> userDic;
    Shared<LRSUser> selfUser; // none for who only watches

    Shared<LRSUser> SetData(const std::string& userid,
                            int sitindex);                    // they keep a seat that they have
    Shared<LRSUser> ClearData(const std::string& userid);     // gives back what is no longer there
    Shared<LRSUser> GetData(const std::string& userid) const; // none without a seat
    int SeatOf(const std::string& userid) const;              // 0 without one
    bool IsSelf(eLRSIdentity identity) const;                 // that is the user's own card

    // "" is the user.
    Shared<LRSUser> GetIdentity(const std::string& userid = "") const;
    Shared<LRSUser> SetIdentity(const std::string& userid,
                                std::uint32_t Identity); // bits; none keeps the role
    Shared<LRSUser> SetPolice(const std::string& userid, bool ispolice);

    Shared<LRSUser> SetStatus(const std::string& userid, bool isdead);
    void SetKilled(const std::string& userid, LRSKilled killed);
    void SetOffline(const std::string& userid, int offline);
    void UseredPosion();
    void UseredRevival();
    void SetHunted(const std::string& targetid);
    void Verifed(const std::string& targetid, bool isgood);

    int GetRoleCount() const { return int(userDic.size()); }
    std::string SeatsTaken() const; // "5/12"
    Shared<LRSUser> GetRandomData() const;
    void Reset(bool isdestory);

private:
    void UseUp(int LRSUser::* potion);
};
