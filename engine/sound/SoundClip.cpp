/*
 * Gives shared sample data a name and makes it an object. Load reads a file and passes its bytes
 * to Decode, which makes the data; other clips are built from samples or from data that somebody
 * else made. Samples goes through a SoundReader, so it doesn't matter how the data is stored.
 */
#include "engine/sound/SoundClip.h"

#include "engine/base/Type.h"
#include "engine/sound/SoundFile.h"

namespace engine {

DESCRIBE(SoundClip, Object)

SoundClip::SoundClip(std::string name, std::vector<float> samples, int channels, int rate)
    : name_(std::move(name)) {
    // The channels are checked first, since the remainder by 0 is undefined. 7 samples in 2
    // channels leave 1 over and are refused.
    if (channels < 1 || rate < 1 || samples.size() % std::size_t(channels) != 0)
        throw Error("a sound of " + std::to_string(samples.size()) + " samples can't have " +
                    std::to_string(channels) + " channels");
    auto data = std::make_shared<SoundData>();
    data->channels = channels;
    data->rate = rate;
    data->frames = long(samples.size() / std::size_t(channels));
    data->samples = std::move(samples);
    data_ = std::move(data);
}

SoundClip::SoundClip(std::string name, std::shared_ptr<const SoundData> data)
    : name_(std::move(name)), data_(std::move(data)) {}

Result<Ref<SoundClip>> SoundClip::Decode(std::string name, std::string bytes) {
    auto data = ReadSoundFile(std::move(bytes));
    if (!data)
        return std::unexpected(data.error());
    return Create<SoundClip>(std::move(name), std::make_shared<SoundData>(*std::move(data)));
}

Result<Ref<Object>> SoundClip::Load(const std::string& name, const ContentFile& file) {
    auto bytes = file.Read();
    // A failed read skips decoding and leaves by the same error path.
    auto clip = bytes ? Decode(name, *std::move(bytes)) : Failure(bytes.error());
    if (!clip)
        return Failure(clip.error());
    return *clip;
}

// Divided as double, since a float can't hold large frame counts exactly.
float SoundClip::Length() const { return float(double(data_->frames) / data_->rate); }
int SoundClip::Channels() const { return data_->channels; }
int SoundClip::Rate() const { return data_->rate; }
long SoundClip::Frames() const { return data_->frames; }

std::vector<float> SoundClip::Samples() const {
    auto reader = SoundReader::Open(data_);
    return reader ? reader->ReadAll(data_->channels) : std::vector<float>();
}

} // namespace engine
