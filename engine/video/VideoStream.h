// VideoStream: a film on its way, read a little ahead on a thread of its own.
#pragma once

#include "engine/sound/SoundData.h"
#include "engine/video/VideoReader.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <optional>
#include <thread>

namespace engine {

class VideoStream {
public:
    explicit VideoStream(std::string address);
    ~VideoStream(); // may wait for the network
    void Stop();    // at once
    VideoStream(const VideoStream&) = delete;

    struct Needs {
        int width = 0, height = 0; // of pictures, see VideoReader::SetSize
        bool stretches = false;
        bool pictures = true, sound = true;
        bool operator==(const Needs&) const = default;
    };
    void SetNeeds(const Needs& needs);
    void Seek(double seconds);
    void SetTime(double seconds); // how far the player is

    // Told once each.
    std::optional<Result<VideoInfo>> TakeOpened();
    std::optional<VideoPicture> TakePicture(); // the latest that is due
    bool HasPicture() const;                   // to come, unless none is needed or left
    bool HasSound() const;
    bool HasEnded() const; // nothing comes any more

    // What is heard now, for the mixer's thread; silence when it comes too late.
    void ReadSound(float* samples, int frames);

private:
    void Work();
    void Follow(std::unique_lock<std::mutex>& lock);
    bool IsHungry() const;

    const std::string address_;
    mutable std::mutex mutex_;
    std::condition_variable changed_;
    std::atomic<bool> isStopped_ = false;

    std::unique_ptr<VideoReader> reader_; // the thread's own
    std::optional<Result<VideoInfo>> opened_;
    VideoInfo info_;
    Needs needs_;
    bool hasNewNeeds_ = false;
    std::optional<double> seek_;
    double time_ = 0;

    std::deque<VideoPicture> pictures_;
    std::deque<float> sound_;
    double soundTime_ = 0;                            // of its first sample
    bool hasNoPictures_ = false, hasNoSound_ = false; // left

    std::thread thread_;
};

} // namespace engine
