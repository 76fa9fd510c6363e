// LRSResultCtr: the end of a game: who has won, and all cards open.
#pragma once

#include "core/Singleton.h"
#include "games/framework/StepTimer.h"
#include "games/werewolf/LRSDataCtr.h"

namespace Protos {
struct GameFinishPush;
}

class LRSResultCtr final : public CSingletion<LRSResultCtr> {
    DESCRIBED(LRSResultCtr)
    LRSResultCtr();
    enum Outcome { None, WolvesWin, GoodWin, Draw };

    void GameResultPush(const Protos::GameFinishPush& push);
    void Reset(bool isdestory);

    const char* why = ""; // why the last game ended, not translated yet

private:
    void ShowResult();

    Outcome state = None;
    StepTimer readygameTimer;
};
