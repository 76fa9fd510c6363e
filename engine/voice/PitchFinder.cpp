/*
 * Finds the sung note by comparing the voice with itself, shifted. Add thins each frame to a third
 * of its samples and keeps a sliding window; once that is full, every further frame makes Find
 * search it anew, and note_ is 0 when no shift is alike enough.
 */
#include "engine/voice/PitchFinder.h"

#include <algorithm>
#include <cmath>

namespace engine {

static constexpr int Rate = VoiceCodec::Rate / 3;
static constexpr int Lowest = 70, Highest = 1000; // Hz
// Two periods of the lowest note, so that even the longest lag leaves half of it to compare.
static constexpr std::size_t Window = 2 * Rate / Lowest;

void PitchFinder::Add(const VoiceFrame& frame) {
    for (std::size_t i = 0; i + 2 < frame.size(); i += 3)
        samples_.push_back((frame[i] + frame[i + 1] + frame[i + 2]) / 3);
    while (samples_.size() > Window)
        samples_.pop_front();
    if (samples_.size() == Window)
        Find();
}

// The sound is most like itself one period later; the first such place counts, since two periods are as
// good.
void PitchFinder::Find() {
    constexpr float clear = 0.8f, silence = 1e-5f; // of the loudness squared
    const std::vector<float> heard(samples_.begin(), samples_.end());
    constexpr std::size_t first = Rate / Highest, last = Rate / Lowest;
    std::vector<float> alike(last + 2);
    // One lag more at either end, since a peak is judged by its neighbours.
    for (std::size_t lag = first - 1; lag < alike.size(); ++lag) {
        float both = 0, each = 0;
        for (std::size_t i = 0; i + lag < Window; ++i) {
            both += heard[i] * heard[i + lag];
            each += heard[i] * heard[i] + heard[i + lag] * heard[i + lag];
        }
        // 1 for an exact repetition, whatever the loudness; near silence counts as 0.
        alike[lag] = each / float(Window - lag) > silence ? 2 * both / each : 0;
    }
    note_ = 0;
    float best = *std::max_element(alike.begin() + long(first), alike.end());
    if (best < clear)
        return;
    for (std::size_t lag = first; lag <= last; ++lag) {
        float before = alike[lag - 1], here = alike[lag], after = alike[lag + 1];
        if (here < best * 0.9f || here < before || here < after)
            continue;
        // A parabola through the three values finds the peak between whole lags: 0.8, 0.9 and 0.85
        // move it by 0.17 towards the later one.
        float bend = before - 2 * here + after;
        float period = float(lag) + (bend == 0 ? 0 : (before - after) / (2 * bend));
        note_ = 69 + 12 * std::log2(float(Rate) / period / 440);
        return;
    }
}

} // namespace engine
