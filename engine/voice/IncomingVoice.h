// IncomingVoice: somebody's voice on its way from the network to the mixer.
//
//   auto voice = std::make_shared<IncomingVoice>();
//   source->SetClip(Create<SoundClip>("Mia", IncomingVoice::Sound(voice)));
//   source->Play();                              // silence, until she speaks
//   voice->Put(packet, Clock::SinceStart());
#pragma once

#include "engine/sound/SoundData.h"
#include "engine/voice/JitterBuffer.h"
#include "engine/voice/VoiceCodec.h"

#include <atomic>
#include <mutex>

namespace engine {

class IncomingVoice {
public:
    void Put(VoicePacket packet, double now);
    std::atomic<float> gain = 1; // loud ones are held down, so that more than 1 does no harm

    static std::shared_ptr<const SoundData> Sound(const std::shared_ptr<IncomingVoice>& voice);

private:
    void Read(float* samples, int count);
    void Decode();

    std::mutex mutex_; // the mixer has its own thread
    JitterBuffer buffer_;
    VoiceDecoder decoder_;
    VoiceFrame frame_; // what is left of it begins at `at_`
    std::size_t at_ = 0;
};

} // namespace engine
