/*
 * Changes a frame in place, sample by sample: first the pitch, then one band of an equaliser, then
 * the room's answer is mixed in. Set() works out the delays and filter factors, and Change()
 * carries their memory on from frame to frame. A step whose setting is zero is left out.
 */
#include "engine/voice/VoiceChanger.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine {

static constexpr double pi = std::numbers::pi;

void VoiceChanger::Set(const VoiceSound& sound) {
    // Setting the same sound again must not cut off a running echo, which emptying the delays
    // below would do.
    if (sound == sound_)
        return;
    sound_ = sound;
    // Delays that share no divisor, or the room would ring.
    combs_.clear();
    passes_.clear();
    for (std::size_t delay : {1215, 1293, 1390, 1476, 1548, 1623, 1695, 1760})
        combs_.push_back({DelayLine(delay + 1), delay});
    for (std::size_t delay : {605, 480, 371, 245})
        passes_.push_back({DelayLine(delay + 1), delay});

    // Band 0 lies at 31.25 Hz and band 9 at 16 kHz, below half the rate.
    double frequency = 31.25 * std::exp2(std::clamp(sound.band, 0, 9));
    double turn = 2 * pi * frequency / VoiceCodec::Rate;
    // Divided by 40 and not 20, as the gain counts twice in the filter: 12 decibels give about 2
    // here and about 4 in the band's middle.
    double gain = std::pow(10, std::clamp(sound.bandGain, -15.f, 15.f) / 40.0);
    double width = std::sin(turn) / 2, whole = 1 + width / gain;
    filter_ = {float((1 + width * gain) / whole), float(-2 * std::cos(turn) / whole),
               float((1 - width * gain) / whole), float(-2 * std::cos(turn) / whole),
               float((1 - width / gain) / whole)};
    filtered_ = {};
}

float VoiceChanger::Equalise(float sample) {
    float changed = filter_[0] * sample + filter_[1] * filtered_[0] + filter_[2] * filtered_[1] -
                    filter_[3] * filtered_[2] - filter_[4] * filtered_[3];
    // The last two inputs, then the last two outputs, the newer first in each pair.
    filtered_ = {sample, filtered_[0], changed, filtered_[2]};
    return changed;
}

// Echoes that repeat themselves, then smeared.
float VoiceChanger::Answer(float sample) {
    auto part = [](float of100) { return std::clamp(of100 / 100, 0.f, 1.f); };
    before_.Put(sample);
    // At most 240 * 48 + 1 = 11521, within the 12000 of before_.
    float in = before_.Ago(std::size_t(std::clamp(sound_.preDelay, 0.f, 240.f) * 48) + 1);
    // From 0.7 to 0.98: below 1, so that the echoes die away.
    float repeats = 0.7f + 0.28f * part(sound_.roomSize), soft = 0.5f * part(sound_.damping);
    in *= std::sqrt(1 - repeats * repeats) / 2; // otherwise a large room would be louder
    float sum = 0;
    for (Comb& comb : combs_) {
        float echo = comb.line.Ago(comb.delay);
        comb.kept = std::lerp(echo, comb.kept, soft);
        comb.line.Put(in + comb.kept * repeats);
        sum += echo;
    }
    sum /= std::sqrt(float(combs_.size()));
    for (Pass& pass : passes_) {
        float old = pass.line.Ago(pass.delay);
        pass.line.Put(sum + old * 0.5f);
        sum = old - sum * 0.5f;
    }
    constexpr float below = 0.03f, above = 0.4f; // of each step: 230 Hz and 4 kHz
    low_ += below * (sum - low_);
    high_ += above * (sum - high_);
    // Parts of 100 take nothing away; at 0 all of low_ goes, or all that high_ doesn't follow.
    return sum - (1 - part(sound_.toneLow)) * low_ - (1 - part(sound_.toneHigh)) * (sum - high_);
}

void VoiceChanger::Change(VoiceFrame& frame) {
    if (sound_ == VoiceSound())
        return;
    double ratio = std::exp2(std::clamp(sound_.pitch, -24.f, 24.f) / 12.0);
    float wet = std::clamp(sound_.reverberance / 100, 0.f, 1.f);
    for (float& sample : frame) {
        if (sound_.pitch != 0)
            sample = shifter_.Shift(sample, ratio);
        if (sound_.bandGain != 0)
            sample = Equalise(sample);
        // Even at full reverberance half of the plain voice stays.
        if (wet > 0)
            sample = (1 - wet / 2) * sample + wet * Answer(sample);
    }
}

} // namespace engine
