/*
 * Moves robots at the pace of the user's own sharing: PlayerSync's OnPush calls SyncRobotRecord,
 * and on each third call every unfinished run hands its next position to its Ai. The first run
 * added subscribes to OnPush, and ClearAll unsubscribes.
 */
#include "games/race/robots/RobotPlayRecordManager.h"

#include "player/others/Ai.h"
#include "room/PlayerSync.h"

#include <algorithm>

DESCRIBE(RobotPlayRecordManager, Object)

void RobotPlayRecordManager::AddRecordPlay(const Ref<Ai>& ai, const Line& syncList, double since) {
    auto pump = PlayerSync::Instance();
    if (!pump || !ai)
        return;
    // Finished runs stay in runs_, so it is empty only before the first run or after ClearAll, and
    // the handler is added once.
    if (runs_.empty()) {
        pump->OnPush.Add({this, &RobotPlayRecordManager::SyncRobotRecord});
        moved_ = Begun::JustNow();
    }
    const float interval = Interval();
    // An empty line counts as one place here, which keeps the unsigned subtraction from wrapping
    // round.
    const auto last = std::max<std::size_t>(syncList.size(), 1) - 1;
    const auto step = std::min(std::size_t(std::max(since, 0.) / interval), last);
    auto isIt = [&](const Run& run) { return run.ai == ai; };
    if (auto known = std::ranges::find_if(runs_, isIt); known != runs_.end()) {
        known->syncList = syncList; // a run of the last course may still be going on
        known->step = step;
        return;
    }
    ai->SetInterval(interval);
    ai->SetIsNeedDelay(false); // their places come from the record, not over the network
    runs_.push_back({ai, syncList, step});
}

float RobotPlayRecordManager::Interval() {
    return PlayerSync::Instance()->syncpushInterval * RobotInterval;
}

// They run on while the phone sleeps, as far as their line goes.
void RobotPlayRecordManager::SyncRobotRecord() {
    if (curT++ < RobotInterval)
        return;
    curT = 1;
    const double since = std::exchange(moved_, Begun::JustNow()).Since();
    // One interval is the normal step; after three, 2 places are skipped and the robot takes the
    // third.
    const auto missed = std::size_t(std::max(since / Interval() - 1, 0.));
    for (Run& run : runs_)
        if (run.ai && run.step < run.syncList.size()) {
            run.step = std::min(run.step + missed, run.syncList.size() - 1);
            run.ai->SyncState(run.syncList[run.step++]);
        }
}

void RobotPlayRecordManager::ClearAll() {
    runs_.clear();
    if (auto pump = PlayerSync::Instance())
        pump->OnPush.Remove({this, &RobotPlayRecordManager::SyncRobotRecord});
}
