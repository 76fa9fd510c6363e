// Spectrum: how loud each of 64 even bands of a sound is, from the lowest up to 24 kHz.
#pragma once

#include "engine/voice/VoiceCodec.h"

namespace engine {

std::vector<float> Spectrum(const VoiceFrame& frame); // a tone of full strength is 1 in its band

} // namespace engine
