// UIAniClipInfo: a clip of an avatar: a ready-made move, a piece of one, or what was keyed by hand.
#pragma once

#include "animaker/stage/AniRoPos.h"

class UIAniClipInfo final : public Record {
    DESCRIBED(UIAniClipInfo)
    UIAniClipInfo() = default;
    UIAniClipInfo(int alltime, int speed, AniClipData data); // played whole

    int allTime = 0;                // its last key could be here
    int startTime = 0, endTime = 0; // the keys that play, both included
    int speed = 1;                  // stored; nothing plays faster for it
    int baseBiLi = 2;               // how long it was made: 2 is its own length, 1 half, 4 twice
    std::string path;               // its picture in the library
    bool custom = false;            // holds what was keyed by hand, for as long as the show plays
    AniClipData data;

    int Span() const { return endTime - startTime + 1; }
};

using AniClips = List<Shared<UIAniClipInfo>>;
