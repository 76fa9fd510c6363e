/*
 * Mixes all voices into one stereo block under the lock, so none is added or removed meanwhile.
 */
#include "engine/sound/Mixer.h"

#include <algorithm>

namespace engine {

Mixer& Mixer::Get() {
    static Mixer mixer;
    return mixer;
}

void Mixer::Remove(const Voice* voice) {
    std::erase_if(voices_, [&](const auto& one) { return one.get() == voice; });
}

void Mixer::Mix(std::vector<float>& mix, int frames) {
    auto lock = Lock();
    mix.assign(std::size_t(frames) * 2, 0);
    for (const auto& voice : voices_)
        voice->Mix(mix, frames);
    // 1.4 becomes 1; the player relies on this range when it scales to 16 bits.
    for (float& sample : mix)
        sample = std::clamp(sample, -1.0f, 1.0f);
    if (isHeard)
        heard.insert(heard.end(), mix.begin(), mix.end());
}

} // namespace engine
