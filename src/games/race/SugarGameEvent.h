// SugarGameEvent: what the obstacle race, its characters and its pages tell each other on Watcher.
#pragma once

#include "core/events/Watcher.h"

class SugarGameData;
class SugarLoadData;
namespace ObjComponentConfig {
class TriggerEventComponentData;
}
namespace Protos {
struct MStageFinishPush;
}

struct SugarGameEvent {
    // -- From the user's racer ---------------------------------------------------------------------------------------
    static constexpr Event<> PlayerDeath{"PlayerDeath"}; // stands again, and has to go back
    static constexpr Event<> PlayerEnd{"PlayerEnd"};     // touches the finish

    // -- From the things of a course -----------------------------------------------------------------------------------
    static constexpr Event<Shared<ObjComponentConfig::TriggerEventComponentData>>
        TriggerComponentEvent{"TriggerComponentEvent"};

    // -- From the race to its pages ------------------------------------------------------------------------------------
    static constexpr Event<int, int> ReadyPush{"ReadyPush"}; // how many are there, of how many
    static constexpr Event<bool> ShowReady{"ShowReady"};
    static constexpr Event<bool> ShowPassResult{"ShowPassResult"}; // false: the time is up
    static constexpr Event<Callback<>> StageStart{"StageStart"};   // "3, 2, 1", then the callback
    static constexpr Event<int> TimeLeft{"TimeLeft"}; // seconds of the stage, after a lost link
    static constexpr Event<Shared<SugarLoadData>> StageLoading{"StageLoading"};
    static constexpr Event<Shared<SugarGameData>> GameFinish{"GameFinish"};
    static constexpr Event<Protos::MStageFinishPush> StageEnd{"StageEnd"};
    static constexpr Event<int, int> RankUpdate{"RankUpdate"}; // how many are through, of how many
    static constexpr Event<int, std::string> StagePush{"StagePush"}; // the place of that user
};
