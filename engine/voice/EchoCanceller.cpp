/*
 * Removes the loudspeakers' sound from the microphone's with Speex. Play queues what goes to the
 * speakers in `played_`, and each Clean takes one frame's worth from it to compare with the frame
 * heard. Nothing here locks, so the two mustn't run at the same time.
 */
#include "engine/voice/EchoCanceller.h"

#include <speex/speex_echo.h>
#include <speex/speex_preprocess.h>

#include <algorithm>
#include <cmath>

namespace engine {

static constexpr int longest =
    VoiceCodec::Rate / 4; // of an echo, with the way through both devices

EchoCanceller::EchoCanceller()
    : echo_(speex_echo_state_init(VoiceCodec::Samples, longest), &speex_echo_state_destroy),
      rest_(speex_preprocess_state_init(VoiceCodec::Samples, VoiceCodec::Rate),
            &speex_preprocess_state_destroy) {
    int rate = VoiceCodec::Rate, off = 0;
    speex_echo_ctl(echo_.get(), SPEEX_ECHO_SET_SAMPLING_RATE, &rate);
    // `rest_` uses `echo_` from here on, so `echo_` is declared first and destroyed last.
    speex_preprocess_ctl(rest_.get(), SPEEX_PREPROCESS_SET_ECHO_STATE, echo_.get());
    // It would take held notes for noise.
    speex_preprocess_ctl(rest_.get(), SPEEX_PREPROCESS_SET_DENOISE, &off);
}

void EchoCanceller::SetStrength(int decibels) {
    // Speex wants negative numbers: 45 becomes -45, and -15 while somebody talks.
    int silent = -decibels, talking = -decibels / 3;
    speex_preprocess_ctl(rest_.get(), SPEEX_PREPROCESS_SET_ECHO_SUPPRESS, &silent);
    speex_preprocess_ctl(rest_.get(), SPEEX_PREPROCESS_SET_ECHO_SUPPRESS_ACTIVE, &talking);
}

void EchoCanceller::Play(const std::vector<float>& samples) {
    // Mixes each pair into one sample.
    for (std::size_t i = 0; i + 1 < samples.size(); i += 2)
        played_.push_back((samples[i] + samples[i + 1]) / 2);
    // Only the newest eighth of a second is kept.
    if (played_.size() > longest) // nobody has listened for a while
        played_.erase(played_.begin(), played_.end() - longest / 2);
}

void EchoCanceller::Clean(VoiceFrame& heard) {
    auto whole = [](float sample) {
        // Clamped first, as a louder sample wouldn't fit into 16 bits.
        return spx_int16_t(std::lround(std::clamp(sample, -1.f, 1.f) * 32767));
    };
    std::vector<spx_int16_t> near(VoiceCodec::Samples), far(VoiceCodec::Samples),
        clean(VoiceCodec::Samples);
    std::ranges::transform(heard, near.begin(), whole);
    // If too little was played, the rest of `far` stays silent.
    std::size_t count = std::min(played_.size(), far.size());
    std::transform(played_.begin(), played_.begin() + long(count), far.begin(), whole);
    played_.erase(played_.begin(), played_.begin() + long(count));
    speex_echo_cancellation(echo_.get(), near.data(), far.data(), clean.data());
    speex_preprocess_run(rest_.get(), clean.data());
    std::ranges::transform(clean, heard.begin(), [](spx_int16_t s) { return float(s) / 32767; });
}

} // namespace engine
