// Tones: what tests say into a microphone, and how they find it again in what is heard.
#pragma once

#include "engine/math/Vector.h"
#include "engine/scene/Clock.h"
#include "engine/sound/Microphone.h"

#include <cmath>
#include <numbers>

namespace tones {

inline float Wave(double seconds, double frequency, double strength = 0.3) {
    return float(strength * std::sin(2 * std::numbers::pi * frequency * seconds));
}

// A microphone beside which somebody holds a tone.
class Microphone : public engine::MicrophoneDevice {
public:
    explicit Microphone(double frequency) : frequency_(frequency) {}
    void Read(std::vector<float>& samples) override {
        for (; double(count_) < (engine::Clock::SinceStart() - start_) * 48000; ++count_)
            samples.push_back(isSilent ? 0 : Wave(double(count_) / 48000, frequency_));
    }
    static inline bool isSilent = false;
    static void Use(double frequency) {
        isSilent = false;
        engine::Microphone::Use([=](int) { return std::make_unique<Microphone>(frequency); });
    }

private:
    double frequency_, start_ = engine::Clock::SinceStart();
    long count_ = 0;
};

// How strong the tone is in these samples, as Wave's strength.
inline double Strength(const std::vector<float>& samples, double frequency) {
    double sine = 0, cosine = 0;
    for (std::size_t i = 0; i < samples.size(); ++i) {
        double angle = 2 * std::numbers::pi * frequency * double(i) / 48000;
        sine += samples[i] * std::sin(angle);
        cosine += samples[i] * std::cos(angle);
    }
    return samples.empty() ? 0 : 2 * std::hypot(sine, cosine) / double(samples.size());
}

// The part of all pieces of 20 ms in which the tone is there.
inline double Share(const std::vector<float>& samples, double frequency, double strength = 0.15) {
    constexpr std::size_t piece = 960;
    int there = 0, all = 0;
    for (std::size_t i = 0; i + piece <= samples.size(); i += piece, ++all)
        there += Strength({samples.begin() + long(i), samples.begin() + long(i + piece)},
                          frequency) > strength;
    return all == 0 ? 0 : double(there) / all;
}

} // namespace tones
