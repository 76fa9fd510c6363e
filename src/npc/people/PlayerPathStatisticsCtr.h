// PlayerPathStatisticsCtr: records the user's walk through a scene, for the ghosts that others may meet there. The
// developers' panel of resources has the buttons.
#pragma once

#include "core/Singleton.h"

namespace Protos {
struct PlayerPathRecord;
}
namespace brask {
class InGameTimer;
}

class PlayerPathStatisticsCtr final : public CSingletion<PlayerPathStatisticsCtr> {
    DESCRIBED(PlayerPathStatisticsCtr)

    void StartRecord();
    void StopRecord(); // sends what was recorded, too

    int timeper = 10;      // places a second
    int timecount() const; // how many places were taken

private:
    void LoopSyncPush(float);
    void StopTimeLoop();

    std::string scene_;                     // where it began: ghosts walk there, and nowhere else
    Shared<Protos::PlayerPathRecord> paths; // none between recordings
    Shared<brask::InGameTimer> loopTimer;
};
