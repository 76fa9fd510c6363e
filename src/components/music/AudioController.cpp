/*
 * Turns one set of samples into a level for each band. Each band jumps up at once but sinks by
 * growing steps, and is then divided by its own highest value so far.
 */
#include "components/music/AudioController.h"

DESCRIBE(AudioController, Behaviour)

// Four bands of one sample each, four of two, of four and of eight.
void AudioController::UpdataLit(const std::vector<float>& samples) {
    std::size_t next = 0;
    for (std::size_t band = 0; band < Bands; ++band) {
        float sum = 0;
        for (int left = 1 << (band / 4); left > 0 && next < samples.size(); --left, ++next)
            sum += samples[next] * float(next + 1);
        // Divided by all samples read so far, not just the band's own.
        float now = next ? sum / float(next) : 0;
        float& held = bandBuffer[band];
        if (now > held) {
            held = now;
            bufferDecrease[band] = 0.005f;
        } else if (now < held) {
            held = std::max(held - bufferDecrease[band], now);
            // A fall takes 0.005, then 0.0075, then 0.01125, until the band rises again.
            bufferDecrease[band] *= 1.5f;
        }
        freqBandMax[band] = std::max(freqBandMax[band], held);
        // Until a band has heard something its maximum is 0, which can't be divided by.
        audioBandBuffer[band] = freqBandMax[band] > 0 ? held / freqBandMax[band] : 0;
    }
}
