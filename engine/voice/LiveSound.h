// LiveSound: a sound that is made while it plays, and never ends.
#pragma once

#include "engine/sound/SoundData.h"

#include <functional>

namespace engine {

// `read` fills in so many samples of one channel, 48,000 a second, on the mixer's thread.
std::shared_ptr<const SoundData> LiveSound(std::function<void(float* samples, int count)> read);

} // namespace engine
