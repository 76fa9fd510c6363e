// SKResetCtr: makes the ship ready for the next game, and leads out of the room.
#pragma once

#include "core/Singleton.h"
#include "games/framework/StepTimer.h"
#include "games/spacewolf/SKTypes.h"

class SKResetCtr final : public CSingletion<SKResetCtr> {
    DESCRIBED(SKResetCtr)

    static void Forget(const SKReset& reset); // what is known of the game

    void ResetBefore();
    void ToNextGame();
    void BackHome(bool isauto); // false: asks first while a game runs
    // What every way out of the room does: called once, while messages can still be sent.
    void Left();

private:
    void BeforeCom();

    StepTimer readygameTimer;
};
