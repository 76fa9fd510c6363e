// SKUser: somebody with a seat on the ship, as far as this client may know them.
#pragma once

#include "games/spacewolf/SKTypes.h"

namespace Protos {
struct STask;
}

class SKUser final : public Record {
    DESCRIBED(SKUser)
    SKUser(const std::string& userid, int seat);
    ~SKUser() override;

    bool isself = false;
    std::string UserId;
    int Sit = 0;                             // 1 to 10
    eSKIdentity Identity = eSKIdentity::Def; // until it is known
    int Status = 0;                          // 1: was put to sleep, or sent away
    int Offline = 0;                         // 1: without a link
    int Killed = 0;
    unsigned DeadRound = 0;
    int AlarmCount = 0; // emergencies that they have called
    int TimeDown = 0;   // a wolf's, in seconds
    List<Shared<Protos::STask>> Task;
    unsigned KillCount = 0, VoteCount = 0, taskCount = 0; // once the game is over

    bool IsDead() const { return Status == 1; }
    bool IsLivingWolf() const { return Identity == eSKIdentity::Bader && !IsDead(); }
};
