/*
 * Picks a reader for sound data by how it is held, and reads plain samples itself.
 */
#include "engine/sound/SoundData.h"

#include "engine/sound/SoundFile.h"

#include <algorithm>

namespace engine {

namespace {

class SampleReader : public SoundReader {
public:
    explicit SampleReader(const std::shared_ptr<const SoundData>& data) : data_(data) {}
    int Read(float* samples, int frames) override {
        // At frame 90 of 100, a request for 64 gives 10, and at the end 0. Since at_ stays between
        // 0 and frames, the copy can't run past the samples.
        frames = int(std::clamp<long>(frames, 0, data_->frames - at_));
        auto from = data_->samples.begin() + at_ * data_->channels;
        std::copy_n(from, long(frames) * data_->channels, samples);
        at_ += frames;
        return frames;
    }
    void Seek(long frame) override { at_ = std::clamp(frame, 0L, data_->frames); }

private:
    std::shared_ptr<const SoundData> data_;
    long at_ = 0;
};

} // namespace

// In pieces, since a file may be wrong about how long it is.
std::vector<float> SoundReader::ReadAll(int channels) {
    constexpr int piece = 4096;
    std::vector<float> samples;
    // A short piece ends it: 10000 frames come as 4096, 4096 and 1808. Exactly 4096 take a second
    // read, which gets 0.
    for (int got = piece; got == piece;) {
        std::size_t had = samples.size();
        samples.resize(had + std::size_t(piece * channels));
        got = Read(samples.data() + had, piece);
        samples.resize(had + std::size_t(got * channels));
    }
    return samples;
}

std::unique_ptr<SoundReader> SoundReader::Open(const std::shared_ptr<const SoundData>& data) {
    // The order matters: open wins over encoded, and plain samples are what remains.
    if (data->open)
        return data->open();
    if (!data->encoded.empty())
        return OpenSoundFile(data);
    return std::make_unique<SampleReader>(data);
}

} // namespace engine
