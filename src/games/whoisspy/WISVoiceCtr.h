// WISVoiceCtr: the voices of "who is the spy?": the user's microphone is open in their own turn only, and the room hears how
// loud they talk.
#pragma once

#include "core/Singleton.h"

class GameVoice;

class WISVoiceCtr final : public CSingletion<WISVoiceCtr> {
    DESCRIBED(WISVoiceCtr)
    WISVoiceCtr();

    void JoinVoice(); // after the room's page, and once more after each lost link
    void ExitVoice();
    // The user's microphone, also before the voices are joined. `shows` is told whether it is open then: it may be refused.
    void OpenVoice(bool open, const Callback<bool>& shows = {});
    void ShieldVoice(bool shield);           // true: they hear nobody
    void VoicePush(const std::string& text); // somebody else's: "1002:0.5"

private:
    Ref<GameVoice> voice_;
};
