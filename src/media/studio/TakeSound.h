// TakeSound: what a take in the studio sounds like: the user's voice over the music, which goes on from its start without a
// gap however the voice comes in.
#pragma once

#include "animaker/view/MusicMix.h"
#include "engine/sound/SoundSource.h"

#include <string_view>

class TakeSound {
public:
    static constexpr int Rate = engine::SoundPiece::Rate, Channels = engine::SoundPiece::Channels;
    static constexpr int PerTick = Rate / 60;

    // `volume` is how loud the user heard the music.
    TakeSound(const std::vector<MusicMix::Part>& music, float volume);

    // 16-bit samples, two for each frame, that were heard until so many seconds after the take's beginning.
    void AddVoice(std::string_view samples, double until);
    // The next frames of the whole, two samples each.
    std::vector<float> Read(int frames);
    void Rewind();

private:
    MusicMix music_;
    float volume_;
    std::vector<std::int16_t> voice_; // one sample a frame
    std::size_t at_ = 0;
};
