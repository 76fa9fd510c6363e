/*
 * Gathers samples as 16-bit numbers in memory and writes them behind a WAV header in one go. Add
 * can be called many times; Finish derives the header from the gathered size, and the result of
 * the writing reaches done together with the path.
 */
#include "engine/video/SoundWriter.h"

#include "engine/video/RecordingFile.h"

#include <algorithm>
#include <cmath>

namespace engine {

SoundWriter::SoundWriter(int rate, int channels) : rate_(rate), channels_(channels) {
    if (rate < 1 || channels < 1)
        throw Error("a sound needs a rate and channels");
}

void SoundWriter::Add(const std::vector<float>& samples) {
    for (float sample : samples) {
        // Clamped first, since louder samples would not fit: 2.0 becomes 32767, and 0.5 becomes
        // 16384.
        auto number = std::int16_t(std::lround(std::clamp(sample, -1.f, 1.f) * 32767));
        data_.append(reinterpret_cast<const char*>(&number), sizeof(number));
    }
}

void SoundWriter::Finish(const Callback<Result<std::string>>& done) {
    struct Header {
        char riff[4] = {'R', 'I', 'F', 'F'};
        std::uint32_t rest = 0;
        char wave[8] = {'W', 'A', 'V', 'E', 'f', 'm', 't', ' '};
        std::uint32_t formatSize = 16;
        std::uint16_t kind = 1, channels = 0;
        std::uint32_t rate = 0, bytesPerSecond = 0;
        std::uint16_t frame = 0, bits = 16;
        char data[4] = {'d', 'a', 't', 'a'};
        std::uint32_t size = 0;
    } header;
    static_assert(sizeof(Header) == 44);
    header.size = std::uint32_t(data_.size());
    // What follows this field: the 44 bytes of the header without its first 8, and the data.
    header.rest = header.size + 36;
    header.channels = std::uint16_t(channels_);
    header.rate = std::uint32_t(rate_);
    // Stereo at 48000 gives 4 bytes for a frame and 192000 for a second.
    header.frame = std::uint16_t(2 * channels_);
    header.bytesPerSecond = header.rate * header.frame;
    std::string path = NewRecordingFile(".wav");
    std::string file(reinterpret_cast<const char*>(&header), sizeof(header));
    // Takes the samples out of data_, which is empty afterwards.
    Files::WriteLater(path, file + std::exchange(data_, {}),
                      {[path, done](const Result<void>& written) {
                          done(written ? Result<std::string>(path) : Failure(written.error()));
                      }});
}

} // namespace engine
