#include "media/studio/TakeSound.h"

#include <cstring>

TakeSound::TakeSound(const std::vector<MusicMix::Part>& music, float volume)
    : music_(music), volume_(volume) {}

void TakeSound::AddVoice(std::string_view samples, double until) {
    constexpr std::size_t Frame = sizeof(std::int16_t) * Channels;
    constexpr long Slack = Rate / 10; // frames that may be missing, since the voice comes in pieces
    const auto frames = samples.size() / Frame;
    // Silence fills what is missing when the microphone began late or the client stood still.
    const long missing = long(until * Rate) - long(voice_.size() + frames);
    if (missing > Slack)
        voice_.resize(voice_.size() + std::size_t(missing));
    for (std::size_t i = 0; i < frames; ++i) {
        std::int16_t sample;
        std::memcpy(&sample, samples.data() + i * Frame, sizeof sample);
        voice_.push_back(sample);
    }
}

std::vector<float> TakeSound::Read(int frames) {
    std::vector<float> sound(std::size_t(frames) * Channels);
    music_.Read(sound.data(), frames);
    for (int i = 0; i < frames; ++i, ++at_) {
        const float voice = at_ < voice_.size() ? float(voice_[at_]) / 32768 : 0;
        for (int side = 0; side < Channels; ++side) {
            float& sample = sound[std::size_t(i * Channels + side)];
            sample = std::clamp(sample * volume_ + voice, -1.0f, 1.0f);
        }
    }
    return sound;
}

void TakeSound::Rewind() {
    at_ = 0;
    music_.Seek(0);
}
