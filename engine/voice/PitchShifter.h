// PitchShifter: makes one channel of sound higher or lower, as long as it was.
#pragma once

#include <cstddef>
#include <vector>

namespace engine {

// Sound of a moment ago.
class DelayLine {
public:
    explicit DelayLine(std::size_t size) : samples_(size) {}
    float Ago(std::size_t count) const { // from 1 to its size
        return samples_[(at_ + samples_.size() - count) % samples_.size()];
    }
    void Put(float sample) {
        samples_[at_] = sample;
        at_ = (at_ + 1) % samples_.size();
    }

private:
    std::vector<float> samples_;
    std::size_t at_ = 0;
};

class PitchShifter {
public:
    float Shift(float sample, double ratio); // 2: an octave higher

private:
    DelayLine recent_{4096};
    double lag_ = 0;
};

} // namespace engine
