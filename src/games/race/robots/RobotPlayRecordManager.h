// RobotPlayRecordManager: moves the avatars of robots in the obstacle race along runs that people have recorded.
#pragma once

#include "core/Singleton.h"
#include "net/Begun.h"
#include "proto/clients.pb.h"

class Ai;

class RobotPlayRecordManager final : public CSingletion<RobotPlayRecordManager> {
    DESCRIBED(RobotPlayRecordManager)

    // Every third place that somebody shares is recorded; so many seconds later the robot is there.
    static constexpr int RobotInterval = 3;

    using Line = std::vector<Protos::SyncUserPosition>;
    void AddRecordPlay(const Ref<Ai>& ai, const Line& syncList,
                       double since = 0); // seconds ago; one that runs already begins anew
    void SyncRobotRecord();               // each time that the user's place is shared
    void ClearAll();

private:
    struct Run {
        Ref<Ai> ai;
        Line syncList;
        std::size_t step = 0;
    };
    static float Interval(); // seconds between two places

    std::vector<Run> runs_;
    int curT = 1;
    Begun moved_ = Begun::JustNow(); // when they last did
};
