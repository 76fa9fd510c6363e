// AudioController: how loud the music is in each of sixteen bands, from the deepest to the highest: 0 to 1 of the
// loudest so far. What was loud falls off slowly.
#pragma once

class AudioController final : public Behaviour {
    DESCRIBED(AudioController)
    static constexpr int Bands = 16;

    void UpdataLit(const std::vector<float>& samples); // 64 of them
    float Level(int band) const {
        return band >= 0 && band < Bands ? audioBandBuffer[std::size_t(band)] : 0;
    }

private:
    using Values = std::array<float, Bands>;
    Values bandBuffer{}, audioBandBuffer{}, freqBandMax{}, bufferDecrease{};
};
