// Voice: a clip on its way through the mixer. Whoever touches one holds the mixer's lock.
#pragma once

#include "engine/sound/SoundData.h"

namespace engine {

class Voice {
public:
    explicit Voice(const std::shared_ptr<const SoundData>& data);

    // Adds what it plays to `mix`, frames of a left and a right sample.
    void Mix(std::vector<float>& mix, int frames);

    double Time() const { return position_ / data_->rate; }
    void SetTime(double seconds);
    bool HasEnded() const { return hasEnded_; }

    bool isPaused = false;
    bool loops = false;
    float pitch = 1;
    float volume = 1;
    float left = 1, right = 1; // what reaches each ear of it
    double delay = 0;          // seconds until it begins

    bool isHeard = false;     // somebody records it,
    std::vector<float> heard; // as it is with its volume, wherever it stands

private:
    void LookAhead(std::size_t frames);
    float At(std::size_t frame, int channel) const {
        return ahead_[frame * std::size_t(data_->channels) + std::size_t(channel)];
    }

    std::shared_ptr<const SoundData> data_;
    std::unique_ptr<SoundReader> reader_;
    double position_ = 0; // in the clip, in its frames

    // The frame just played, and those that come; curves between samples need both.
    std::vector<float> ahead_;
    std::size_t aheadFrames_ = 1;
    double between_ = 0; // the part of a frame that has passed
    bool isAtEnd_ = false, hasEnded_ = false;

    // Of the piece before; new ones are reached in the course of a piece, since jumps would crackle.
    struct Levels {
        float volume = 0, left = 0, right = 0;
    };
    Levels last_;
    bool hasBegun_ = false;
};

} // namespace engine
