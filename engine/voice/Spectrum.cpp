/*
 * Turns a frame into 64 loudness figures. The first 512 samples are faded at both ends and split
 * into frequencies by a recursive Fourier transform, and the strongest of four neighbouring
 * frequencies becomes its band's value.
 */
#include "engine/voice/Spectrum.h"

#include <complex>
#include <numbers>

namespace engine {

static void Transform(std::vector<std::complex<float>>& values) {
    std::size_t size = values.size();
    // Halving has to end here, so the size must be a power of two.
    if (size == 1)
        return;
    std::vector<std::complex<float>> even(size / 2), odd(size / 2);
    for (std::size_t i = 0; i < size / 2; ++i) {
        even[i] = values[2 * i];
        odd[i] = values[2 * i + 1];
    }
    Transform(even);
    Transform(odd);
    for (std::size_t i = 0; i < size / 2; ++i) {
        float angle = -2 * std::numbers::pi_v<float> * float(i) / float(size);
        auto turned = std::polar(1.f, angle) * odd[i];
        values[i] = even[i] + turned;
        values[i + size / 2] = even[i] - turned;
    }
}

std::vector<float> Spectrum(const VoiceFrame& frame) {
    constexpr std::size_t size = 512, bands = 64, width = size / 2 / bands;
    std::vector<std::complex<float>> values(size);
    for (std::size_t i = 0; i < size && i < frame.size(); ++i) {
        float place = 2 * std::numbers::pi_v<float> * float(i) / size;
        // Fades the ends out, which would be heard in every band.
        values[i] = frame[i] * (0.5f - 0.5f * std::cos(place));
    }
    Transform(values);
    std::vector<float> loudness(bands);
    // The upper half only mirrors the lower. A full tone in the middle of a frequency step reaches
    // 512 / 4 = 128, since fading and mirroring each halve it, and 128 * 4 / 512 is 1.
    for (std::size_t i = 0; i < size / 2; ++i)
        loudness[i / width] = std::max(loudness[i / width], std::abs(values[i]) * 4 / size);
    return loudness;
}

} // namespace engine
