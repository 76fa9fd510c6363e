/*
 * Turns packets from the network into samples for the mixer. Put and Read share `mutex_`; Read
 * calls Decode whenever a frame is used up, and gaps are filled by the decoder or with silence.
 */
#include "engine/voice/IncomingVoice.h"

#include "engine/voice/LiveSound.h"

#include <cmath>

namespace engine {

std::shared_ptr<const SoundData> IncomingVoice::Sound(const std::shared_ptr<IncomingVoice>& voice) {
    // The sound holds the voice, so it lives as long as the mixer needs it.
    return LiveSound([voice](float* samples, int count) { voice->Read(samples, count); });
}

void IncomingVoice::Put(VoicePacket packet, double now) {
    std::lock_guard lock(mutex_);
    buffer_.Put(std::move(packet), now);
}

void IncomingVoice::Decode() {
    at_ = 0;
    auto next = buffer_.Take();
    if (next.kind == JitterBuffer::Next::Frame)
        frame_ = decoder_.Decode(next.frame);
    else if (next.kind == JitterBuffer::Next::Lost)
        frame_ = decoder_.Replace();
    else
        frame_.assign(VoiceCodec::Samples, 0);
}

// As it is up to half, then towards 1 without reaching it.
static float Limit(float sample) {
    constexpr float free = 0.5f;
    float size = std::abs(sample);
    // 0.4 stays 0.4, while 1.0 becomes about 0.88.
    return size <= free
               ? sample
               : std::copysign(free + (1 - free) * std::tanh((size - free) / (1 - free)), sample);
}

void IncomingVoice::Read(float* samples, int count) {
    std::lock_guard lock(mutex_);
    for (int i = 0; i < count; ++i) {
        // Also true at the very start, when both are 0.
        if (at_ == frame_.size())
            Decode();
        samples[i] = Limit(frame_[at_++] * gain);
    }
}

} // namespace engine
