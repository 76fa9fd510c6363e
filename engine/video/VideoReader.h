// VideoReader: takes a film apart into pictures and sound. It may wait for the network, so it works on a thread
// of its own, see VideoStream; it touches no object of the world.
#pragma once

#include "engine/base/Errors.h"

#include <atomic>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct VideoInfo {
    int width = 0, height = 0; // as it is shown
    double rate = 0;           // pictures a second
    double length = 0;         // seconds; 0 when nobody knows, as with a live one
    bool hasSound = false;
};

struct VideoPicture {
    double time = 0;
    int width = 0, height = 0;
    std::vector<std::uint8_t> pixels; // RGBA, row by row from the top
};

struct VideoSound {
    double time = 0;
    std::vector<float> samples; // a left and a right one, SoundRate times a second
};

class VideoReader {
public:
    static constexpr int SoundRate = 48000;

    static inline std::atomic<double> patience = 60; // seconds until a film is open

    // Errors begin with it that say nothing about the film: its server or the way there is at fault.
    static constexpr std::string_view NoAnswer = "no answer: ";

    // A file of the device or an http(s) address. It gives up as soon as `isStopped`.
    static Result<std::unique_ptr<VideoReader>> Open(const std::string& address,
                                                     const std::atomic<bool>& isStopped);
    ~VideoReader();

    const VideoInfo& Info() const;

    // How large pictures come: 0 is their own size. Without `stretches` black bars fill what is left.
    void SetSize(int width, int height, bool stretches);
    void Skip(bool pictures, bool sound); // what isn't needed; Seek() when it is needed again

    // The next one; false at the end. Pictures before `from` are passed over.
    bool Read(VideoPicture& picture, double from);
    bool Read(VideoSound& sound);
    void Seek(double seconds);

private:
    struct Parts;
    explicit VideoReader(std::unique_ptr<Parts> parts);
    std::unique_ptr<Parts> parts_;
};

} // namespace engine
