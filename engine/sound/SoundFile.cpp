/*
 * Turns the bytes of a sound file into samples, with libsndfile reading from memory instead of
 * from disk. A short sound leaves here fully decoded in `samples`; a longer one keeps its bytes in
 * `encoded`, and a reader opened on them later decodes piece by piece. Both ways share one
 * decoder, which only borrows the bytes: they must outlive it and stay unchanged.
 */
#include "engine/sound/SoundFile.h"

#include <algorithm>
#include <cstring>
#include <sndfile.h>

namespace engine {

namespace {

// The library reads the bytes through these.
class Decoder : public SoundReader {
public:
    explicit Decoder(const std::string& bytes) : bytes_(bytes) {
        SF_VIRTUAL_IO calls{
            [](void* self) { return sf_count_t(static_cast<Decoder*>(self)->bytes_.size()); },
            [](sf_count_t offset, int from, void* self) {
                return static_cast<Decoder*>(self)->Go(offset, from);
            },
            [](void* to, sf_count_t count, void* self) {
                return static_cast<Decoder*>(self)->Give(to, count);
            },
            [](const void*, sf_count_t, void*) { return sf_count_t(0); },
            [](void* self) { return static_cast<Decoder*>(self)->at_; }};
        file_ = sf_open_virtual(&calls, SFM_READ, &info_, this);
    }
    ~Decoder() override {
        if (file_)
            sf_close(file_);
    }
    Decoder(const Decoder&) = delete;

    // Later code divides by channels and rate, so a zero of either must not get past here.
    bool IsOpen() const {
        constexpr int mostChannels = 8;
        return file_ && info_.channels > 0 && info_.channels <= mostChannels &&
               info_.samplerate > 0;
    }
    const SF_INFO& Info() const { return info_; }
    // Counts frames, not floats: `samples` needs room for `frames` times the channels. An error of
    // the library comes out as 0, like the end.
    int Read(float* samples, int frames) override {
        return int(std::max<sf_count_t>(sf_readf_float(file_, samples, frames), 0));
    }
    void Seek(long frame) override { sf_seek(file_, frame, SEEK_SET); }

private:
    sf_count_t Go(sf_count_t offset, int from) {
        sf_count_t start = from == SEEK_SET ? 0 : from == SEEK_CUR ? at_ : Size();
        return at_ = std::clamp<sf_count_t>(start + offset, 0, Size());
    }
    // `at_` stays within 0 and Size(), as Go sees to as well, so the copy can't leave the bytes.
    // At 90 of 100 bytes, a wish for 20 gets 10, and the next one 0.
    sf_count_t Give(void* to, sf_count_t count) {
        count = std::clamp<sf_count_t>(count, 0, Size() - at_);
        std::memcpy(to, bytes_.data() + at_, std::size_t(count));
        at_ += count;
        return count;
    }
    sf_count_t Size() const { return sf_count_t(bytes_.size()); }

    const std::string& bytes_;
    sf_count_t at_ = 0;
    SF_INFO info_{};
    SNDFILE* file_ = nullptr;
};

// Keeps the file while it reads.
class FileReader : public Decoder {
public:
    explicit FileReader(const std::shared_ptr<const SoundData>& data)
        : Decoder(data->encoded), data_(data) {}

private:
    std::shared_ptr<const SoundData> data_;
};

} // namespace

Result<SoundData> ReadSoundFile(std::string bytes) {
    SoundData data;
    Decoder decoder(bytes);
    if (!decoder.IsOpen())
        return Failure("this is no sound file that can be read");
    data.channels = decoder.Info().channels;
    data.rate = decoder.Info().samplerate;
    data.frames = long(decoder.Info().frames);

    constexpr long isShort = 10, isTooLong = 4 * 3600; // seconds
    if (data.frames > isTooLong * data.rate)
        return Failure("the sound file says that it lasts for hours");
    // At 48,000 frames a second, up to 480,000 are decoded below.
    if (data.frames > isShort * data.rate) {
        // A copy, since the decoder still refers to `bytes`.
        data.encoded = bytes;
        return data;
    }
    data.samples = decoder.ReadAll(data.channels);
    // Counted anew from what was decoded; the header may have promised another number.
    data.frames = long(data.samples.size()) / data.channels;
    if (data.frames == 0)
        return Failure("the sound file is empty");
    return data;
}

std::unique_ptr<SoundReader> OpenSoundFile(const std::shared_ptr<const SoundData>& data) {
    auto reader = std::make_unique<FileReader>(data);
    return reader->IsOpen() ? std::move(reader) : nullptr;
}

} // namespace engine
