// AudioPatCommonMono: lets things in the room move to the music that plays.
#pragma once

#include "core/Singleton.h"

class AudioPatCommonMono final : public Singleton<AudioPatCommonMono> {
    DESCRIBED(AudioPatCommonMono)

    void AddBinder(); // those of the scene that was entered
};
