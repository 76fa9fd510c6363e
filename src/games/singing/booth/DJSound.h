// DJSound: the short sounds of a DJ booth. Those that the room hears, too, go out with the user's voice.
#pragma once

#include "games/singing/DJFuncController.h"

class DJSound {
public:
    enum class For { Room, User };
    static void Play(const DJMusicData& sound, For whom);

    // As a finger turns the record, until Rest.
    static void Scratch(bool isForward);
    static void Rest();
};
