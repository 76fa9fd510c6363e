// LRSVoiceCtr: the voices of a game with wolves, at the fire and on the starship.
#pragma once

#include "games/table/GameVoice.h"

class LRSVoiceCtr final : public GameVoice {
    DESCRIBED(LRSVoiceCtr)
    LRSVoiceCtr();

    static Ref<LRSVoiceCtr> Instance() { return CSingletion<LRSVoiceCtr>::Instance(); }
    static void Register(); // hears how loud the others are
};
