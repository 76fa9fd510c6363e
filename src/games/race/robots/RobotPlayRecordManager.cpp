#include "games/race/robots/RobotPlayRecordManager.h"

#include "player/others/Ai.h"
#include "room/PlayerSync.h"

#include <algorithm>

DESCRIBE(RobotPlayRecordManager, Object)

void RobotPlayRecordManager::AddRecordPlay(const Ref<Ai>& ai, const Line& syncList) {
    auto pump = PlayerSync::Instance();
    if (!pump || !ai)
        return;
    if (runs_.empty())
        pump->OnPush.Add({this, &RobotPlayRecordManager::SyncRobotRecord});
    auto isIt = [&](const Run& run) { return run.ai == ai; };
    if (auto known = std::ranges::find_if(runs_, isIt); known != runs_.end()) {
        known->step = 0;
        return;
    }
    ai->SetInterval(pump->syncpushInterval * RobotInterval);
    runs_.push_back({ai, syncList});
}

void RobotPlayRecordManager::SyncRobotRecord() {
    if (curT++ < RobotInterval)
        return;
    curT = 1;
    for (Run& run : runs_)
        if (run.ai && run.step < run.syncList.size())
            run.ai->SyncState(run.syncList[run.step++]);
}

void RobotPlayRecordManager::ClearAll() {
    runs_.clear();
    if (auto pump = PlayerSync::Instance())
        pump->OnPush.Remove({this, &RobotPlayRecordManager::SyncRobotRecord});
}
