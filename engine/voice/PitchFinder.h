// PitchFinder: which note somebody sings.
#pragma once

#include "engine/voice/VoiceCodec.h"

#include <deque>

namespace engine {

class PitchFinder {
public:
    void Add(const VoiceFrame& frame);
    float Note() const { return note_; } // 60 is the middle C, 61 a half tone higher; 0: none

private:
    void Find();
    std::deque<float> samples_; // every third one
    float note_ = 0;
};

} // namespace engine
