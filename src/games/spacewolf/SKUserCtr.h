// SKUserCtr: who has a seat on the ship, and what this client knows of them.
#pragma once

#include "core/Singleton.h"
#include "games/spacewolf/SKUser.h"
#include "games/table/Seated.h"

class SKUserCtr final : public CSingletion<SKUserCtr>, public Seated<SKUser> {
    DESCRIBED(SKUserCtr)
    SKUserCtr();

    Shared<SKUser> SetIdentity(const std::string& userid, int identity) {
        return Set(userid, &SKUser::Identity, identity);
    }
    Shared<SKUser> SetStatus(const std::string& userid, bool isdead) {
        return Set(userid, &SKUser::Status, isdead);
    }
    void SetTimeDown(const std::string& userid, int seconds) {
        Set(userid, &SKUser::TimeDown, seconds);
    }
    void SetKilled(const std::string& userid, int killed) { Set(userid, &SKUser::Killed, killed); }
    void SetDeadRound(const std::string& userid, unsigned round) {
        Set(userid, &SKUser::DeadRound, round);
    }
    void SetOffline(const std::string& userid, int offline);

    std::string SeatsTaken() const; // "5/10"
    bool IsWatching() const;        // the game goes on without whoever has no seat
    void Reset(bool) { Clear(); }

private:
    void OnSeat(const SKUser& user, bool isTaken) override;
};
