// VoiceChanger: makes a voice higher or lower, and puts it into a room.
#pragma once

#include "engine/voice/PitchShifter.h"
#include "engine/voice/VoiceCodec.h"

#include <array>

namespace engine {

// As it is without changes. Parts go from 0 to 100.
struct VoiceSound {
    float pitch = 0;                      // half tones
    int band = 0;                         // of ten octaves, the lowest first,
    float bandGain = 0;                   // and how much more there is of it, in decibels
    float reverberance = 0, roomSize = 0; // how much and how long the room answers
    float damping = 0;                    // soft walls
    float toneLow = 100, toneHigh = 100;  // what the answer keeps of its low and high ends
    float preDelay = 0;                   // milliseconds until it comes
    bool operator==(const VoiceSound&) const = default;
};

class VoiceChanger {
public:
    void Set(const VoiceSound& sound);
    void Change(VoiceFrame& frame);

private:
    struct Comb {
        DelayLine line;
        std::size_t delay;
        float kept = 0; // the soft wall's
    };
    struct Pass {
        DelayLine line;
        std::size_t delay;
    };

    float Equalise(float sample);
    float Answer(float sample);

    VoiceSound sound_;
    PitchShifter shifter_;
    DelayLine before_{12000};
    std::vector<Comb> combs_;
    std::vector<Pass> passes_;
    std::array<float, 5> filter_{1, 0, 0, 0, 0};
    std::array<float, 4> filtered_{};
    float low_ = 0, high_ = 0;
};

} // namespace engine
