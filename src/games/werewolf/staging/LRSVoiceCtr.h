// LRSVoiceCtr: the voices of a game with wolves: who may talk, who hears, and how loud each one is. At the fire and on the
// starship.
#pragma once

#include "core/Singleton.h"

class LRSVoiceCtr final : public CSingletion<LRSVoiceCtr> {
    DESCRIBED(LRSVoiceCtr)

    static void Register(); // hears how loud the others are

    void JoinVoice(); // after the room's page, and once more after each lost link
    void ExitVoice();
    // Both count from the moment on when the voices are joined.
    // The user's microphone. `shows` is told whether it is open then: it may be refused.
    void OpenVoice(bool isopen, const Callback<bool>& shows = {});
    void ShieldVoice(bool isshield); // true: they hear nobody

private:
    void joinVoiceOk(bool statue);
    void Apply();
    void Voicevolume(float volume); // the user's own

    bool isinvoice = false, isjoinvoiceok = false;
    std::optional<bool> isOpen_, isShielded_; // still to be done
    Callback<bool> showsOpen_;
};
