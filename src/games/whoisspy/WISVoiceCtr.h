// WISVoiceCtr: the voices of "who is the spy?": the user's microphone is open in their own turn only, and the room hears how
// loud they talk.
#pragma once

#include "games/table/GameVoice.h"

class WISVoiceCtr final : public GameVoice {
    DESCRIBED(WISVoiceCtr)
    WISVoiceCtr();

    static Ref<WISVoiceCtr> Instance() { return CSingletion<WISVoiceCtr>::Instance(); }
};
