// UINewbieGuide_Voice: says something once, as a part of a guide's step.
#pragma once

#include "core/util/Latest.h"

class UINewbieGuide_Voice final : public Behaviour {
    DESCRIBED(UINewbieGuide_Voice)
    void InitVoice(const std::string& voice, float volume); // a file of the content server's voices
    void SetVoiceEnd();                                     // also for one that is still on its way

private:
    Latest said_{this};
};
