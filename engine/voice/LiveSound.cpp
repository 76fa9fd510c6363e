/*
 * Wraps a callback as sound data. Each opening gets a reader with its own copy of the callback, so
 * that readers share only what the callback itself points to.
 */
#include "engine/voice/LiveSound.h"

#include <limits>

namespace engine {

namespace {

class LiveReader : public SoundReader {
public:
    explicit LiveReader(std::function<void(float*, int)> read) : read_(std::move(read)) {}
    int Read(float* samples, int frames) override {
        read_(samples, frames);
        return frames;
    }
    void Seek(long) override {}

private:
    std::function<void(float*, int)> read_;
};

} // namespace

std::shared_ptr<const SoundData> LiveSound(std::function<void(float*, int)> read) {
    auto data = std::make_shared<SoundData>();
    // Read never reports an end, so only this length bounds the sound.
    data->frames = std::numeric_limits<int>::max();
    data->open = [read = std::move(read)] { return std::make_unique<LiveReader>(read); };
    return data;
}

} // namespace engine
