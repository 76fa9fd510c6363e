#include "components/music/AudioPatCommonMono.h"

DESCRIBE(AudioPatCommonMono, Singleton<AudioPatCommonMono>)

void AudioPatCommonMono::AddBinder() { NotYetBuilt(); }
