// SoundFile: WAV, OGG and MP3 files in memory, and whatever else the library knows.
#pragma once

#include "engine/base/Errors.h"
#include "engine/sound/SoundData.h"

namespace engine {

// Short sounds are decoded at once, longer ones while they play.
Result<SoundData> ReadSoundFile(std::string bytes);

// Goes through a file that `data` holds; none when it is broken.
std::unique_ptr<SoundReader> OpenSoundFile(const std::shared_ptr<const SoundData>& data);

} // namespace engine
