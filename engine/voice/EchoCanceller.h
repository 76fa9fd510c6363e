// EchoCanceller: takes out of what the microphone hears what the loudspeakers play.
#pragma once

#include "engine/voice/VoiceCodec.h"

#include <deque>

struct SpeexEchoState_;
struct SpeexPreprocessState_;

namespace engine {

class EchoCanceller {
public:
    EchoCanceller();
    void SetStrength(int decibels); // how far it presses down what is left of the echo
    // A left and a right one, as they go to the speakers.
    void Play(const std::vector<float>& samples);
    void Clean(VoiceFrame& heard);

private:
    std::unique_ptr<SpeexEchoState_, void (*)(SpeexEchoState_*)> echo_;
    std::unique_ptr<SpeexPreprocessState_, void (*)(SpeexPreprocessState_*)> rest_;
    std::deque<float> played_;
};

} // namespace engine
