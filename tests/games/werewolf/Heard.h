// What is heard in a game with wolves now: "LRS/wolf_open;LRS/wolf_bkg;"
#pragma once

#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundSource.h"
#include "games/werewolf/staging/LRSAudioCtr.h"

inline std::string Heard() {
    std::string names;
    for (const auto& source : LRSAudioCtr::GetInstance()->ThisNode().GetAll<engine::SoundSource>())
        names += source->Clip()->Name() + ";";
    return names;
}
