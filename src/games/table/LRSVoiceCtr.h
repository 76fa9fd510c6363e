// LRSVoiceCtr: the voices of a game with wolves: who may talk, who hears, and how loud each one is. At the fire and on the
// starship.
#pragma once

#include "core/Singleton.h"

class GameVoice;

class LRSVoiceCtr final : public CSingletion<LRSVoiceCtr> {
    DESCRIBED(LRSVoiceCtr)
    LRSVoiceCtr();

    static void Register(); // hears how loud the others are

    void JoinVoice(); // after the room's page, and once more after each lost link
    void ExitVoice();
    // Both count from the moment on when the voices are joined.
    // The user's microphone. `shows` is told whether it is open then: it may be refused.
    void OpenVoice(bool isopen, const Callback<bool>& shows = {});
    void ShieldVoice(bool isshield); // true: they hear nobody
    bool IsOpen() const;
    bool IsShielded() const;

private:
    Ref<GameVoice> voice_;
};
