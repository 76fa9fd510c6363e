// SKUserCtr: who has a seat on the ship, and what this client knows of them.
#pragma once

#include "core/Singleton.h"
#include "games/spacewolf/SKUser.h"

class SKUserCtr final : public CSingletion<SKUserCtr> {
    DESCRIBED(SKUserCtr)
    SKUserCtr();

    Map<std::string, Shared<SKUser>> userDic;
    Shared<SKUser> selfUser; // none without a seat

    Shared<SKUser> SetData(const std::string& userid,
                           int sitindex);                    // they keep a seat that they have
    Shared<SKUser> ClearData(const std::string& userid);     // gives back what is no longer there
    Shared<SKUser> GetData(const std::string& userid) const; // none without a seat
    // These do nothing for who has none.
    Shared<SKUser> SetIdentity(const std::string& userid, int identity);
    Shared<SKUser> SetStatus(const std::string& userid, bool isdead);
    void SetTimeDown(const std::string& userid, int seconds);
    void SetKilled(const std::string& userid, int killed);
    void SetDeadRound(const std::string& userid, unsigned round);
    void SetOffline(const std::string& userid, int offline);

    Shared<SKUser> GetRandomData() const; // none without players
    int GetRoleCount() const { return int(userDic.size()); }
    std::string SeatsTaken() const; // "5/10"
    bool IsWatching() const;        // the game goes on without whoever has no seat
    void Reset(bool isdestory);
};
