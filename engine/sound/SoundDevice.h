// SoundDevice: the loudspeakers. Opened by the program that wants to be heard; tests and tours leave
// it closed and lose nothing but the noise.
#pragma once

#include "engine/base/Errors.h"

namespace engine {

class SoundDevice {
public:
    static Result<void> Open(); // once
    static bool IsOpen();
    static float Ahead(); // how many seconds later one hears what sources play now
    static void SetResting(bool isResting); // nothing is played, and sources wait
    static void Close();
};

} // namespace engine
