// Mixer: puts together what all voices play. The device's thread asks it for sound, or, without a
// device, the frame does.
#pragma once

#include "engine/sound/Voice.h"

#include <mutex>

namespace engine {

class Mixer {
public:
    static constexpr int Rate = 48000; // frames a second, of a left and a right sample

    static Mixer& Get();

    void Mix(std::vector<float>& mix, int frames);

    // While one stands, nothing is mixed and voices may be touched.
    [[nodiscard]] std::unique_lock<std::mutex> Lock() { return std::unique_lock(mutex_); }
    // These need the lock.
    void Add(const std::shared_ptr<Voice>& voice) { voices_.push_back(voice); }
    void Remove(const Voice* voice);
    bool isHeard = false; // somebody records everything
    std::vector<float> heard;

private:
    std::mutex mutex_;
    std::vector<std::shared_ptr<Voice>> voices_;
};

} // namespace engine
