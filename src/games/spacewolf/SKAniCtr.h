// SKAniCtr: how the user's avatar moves when it puts somebody to sleep, and when it falls asleep itself.
#pragma once

#include "core/Singleton.h"
#include "games/framework/StepTimer.h"

class SKAniCtr final : public CSingletion<SKAniCtr> {
    DESCRIBED(SKAniCtr)
    SKAniCtr();

    static constexpr const char* Falls = "spacewolf_down";

    void PlayerKill();
    void Killed(bool issync); // true: the others are told
    void Reset(bool isdestory);

private:
    StepTimers inGameTimers;
};
