#include "engine/voice/PitchShifter.h"

#include <cmath>
#include <numbers>

namespace engine {

// Reads what just came faster or slower, at two places that take turns: each jumps while only the other is
// heard.
float PitchShifter::Shift(float sample, double ratio) {
    constexpr double window = 1920; // some periods of a low voice
    recent_.Put(sample);
    lag_ += 1 - ratio;
    lag_ -= window * std::floor(lag_ / window);
    auto heard = [&](double lag) {
        auto whole = std::size_t(lag);
        float part = float(lag - double(whole));
        float weight = float(std::pow(std::sin(std::numbers::pi * lag / window), 2));
        return weight * std::lerp(recent_.Ago(whole + 1), recent_.Ago(whole + 2), part);
    };
    return heard(lag_) + heard(std::fmod(lag_ + window / 2, window));
}

} // namespace engine
