// GM_EventName: what the song's runner, its road, score, pages and backgrounds tell each other on Watcher.
#pragma once

#include "core/events/Watcher.h"

class MusicGameWinData;

// How well somebody landed.
ENUM(EScoreType, None, Prefect, Miss, Good)

struct GM_EventName {
    // -- A level and its runs ------------------------------------------------------------------------------------------
    static constexpr Event<std::string, std::string> ReadData{"GM_READDATA"}; // game, room
    static constexpr Event<> InitScore{"GM_InitSCORE"};                       // a run can begin
    static constexpr Event<Shared<MusicGameWinData>> RunBallWinSetData{"GM_RUNBALLWINSETDATA"};
    static constexpr Event<Shared<MusicGameWinData>> RunBallFailSetData{"GM_RUNBALLFAILSETDATA"};

    // -- From the runner ---------------------------------------------------------------------------------------------
    static constexpr Event<int, EScoreType> SetScore{"GM_SETSCORE"};  // points of a landing
    static constexpr Event<float> SetScoreValue{"GM_SETSCOUREVALUE"}; // of the way, 0 to 1
    static constexpr Event<bool> CameraShake{"GM_CAMERASHAKE"};
    static constexpr Event<bool> RoadAniChange{"GM_RoadANICHANGE"}; // true: it shines
    // The effect of that name, at the node or, if so, beside it.
    static constexpr Event<Ref<Node>, std::string, bool> EffectShow{"GM_EFFECTSHOW"};

    // -- What changes the picture --------------------------------------------------------------------------------------
    static constexpr Event<> ChangeCameraColor{"GM_CHANGECAMERACOLOR"}; // ten perfect ones in a row
    // Two pictures of a road; false: at once, they are the first.
    static constexpr Event<std::string, std::string, bool> RoadTextureChange{
        "GM_ROADTEXTURECHANGE"};
};
