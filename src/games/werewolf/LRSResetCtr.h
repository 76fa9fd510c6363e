// LRSResetCtr: makes the table ready for the next game, and leads out of the room.
#pragma once

#include "core/Singleton.h"
#include "games/framework/StepTimer.h"

class LRSResetCtr final : public CSingletion<LRSResetCtr> {
    DESCRIBED(LRSResetCtr)

    void ResetBefore();
    void ToNextGame();
    void BackHome(bool isauto); // false: asks first while a game runs
    // What every way out of the room does: called once, while messages can still be sent.
    void Left();

private:
    void BeforeCom();

    StepTimer readygameTimer;
};
