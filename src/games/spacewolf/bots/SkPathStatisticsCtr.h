// SkPathStatisticsCtr: records the user's walk through the ship into a file, for the players of SKAICtr.
#pragma once

#include "core/Singleton.h"
#include "games/framework/StepTimer.h"

namespace Protos {
struct PlayerPathRecord;
}

class SkPathStatisticsCtr final : public CSingletion<SkPathStatisticsCtr> {
    DESCRIBED(SkPathStatisticsCtr)

    void StartRecord();                           // goes on with one that is under way
    bool StopRecord(const std::string& pathname); // false: it goes on, and the user reads why
    int timecount() const;                        // places so far

private:
    void LoopSyncPush();

    float interval = 0.1f;                  // seconds between two places
    Shared<Protos::PlayerPathRecord> paths; // none between recordings
    StepTimer loopTimer;
};
