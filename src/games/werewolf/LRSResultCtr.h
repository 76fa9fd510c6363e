// LRSResultCtr: the end of a game: who has won, and all cards open.
#pragma once

#include "core/Singleton.h"
#include "games/framework/StepTimer.h"
#include "games/table/MissedEnd.h"
#include "games/werewolf/LRSDataCtr.h"

namespace Protos {
struct GameFinishPush;
}

class LRSResultCtr final : public CSingletion<LRSResultCtr> {
    DESCRIBED(LRSResultCtr)
    LRSResultCtr();
    enum Outcome { None, WolvesWin, GoodWin, Draw };

    void GameResultPush(const Protos::GameFinishPush& push);
    void ShowNow(); // if it is on its way: the people of this game are about to be forgotten
    void Reset(bool isdestory);

    MissedEnd<LRSDataCtr> missed;
    const char* why = ""; // the game has ended

private:
    void ToShowResult();
    void ShowResult();

    Outcome state = None;
    StepTimer readygameTimer;
};
