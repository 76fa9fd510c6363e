// SoundData: the samples behind a clip, and readers that go through them. Sources are mixed on a
// thread of their own, so both know nothing of the world.
#pragma once

#include <cstddef>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace engine {

// Samples are floats from -1 to 1; a frame holds one for each channel, side by side.
class SoundReader;

struct SoundData {
    int channels = 1;
    int rate = 48000; // frames a second
    long frames = 0;

    std::vector<float> samples; // or, for a long sound,
    std::string encoded;        // the file as it came, decoded while it plays; or
    std::function<std::unique_ptr<SoundReader>()>
        open; // what comes from elsewhere, for as long as it does
};

class SoundReader {
public:
    virtual ~SoundReader() = default;
    // How many frames there were; fewer than asked for only at the end.
    virtual int Read(float* samples, int frames) = 0;
    virtual void Seek(long frame) = 0;

    static std::unique_ptr<SoundReader> Open(const std::shared_ptr<const SoundData>& data);
    std::vector<float> ReadAll(int channels);
};

} // namespace engine
