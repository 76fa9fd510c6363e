/*
 * Plays a clip at its own rate and pitch into the mixer's stereo pieces. SetTime moves the reader
 * and leaves one silent frame in `ahead_`. Each Mix lets LookAhead decode as many frames as the
 * piece needs, draws curves between them, adds the result to the mix and throws away what has
 * passed. Frame 0 of `ahead_` is thus the one before the current place, which lies between frames
 * 1 and 2.
 */
#include "engine/sound/Voice.h"

#include "engine/sound/Mixer.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine {

Voice::Voice(const std::shared_ptr<const SoundData>& data)
    : data_(data), reader_(SoundReader::Open(data)), ahead_(std::size_t(data->channels)),
      hasEnded_(!reader_) {}

void Voice::SetTime(double seconds) {
    if (!reader_)
        return;
    position_ = std::clamp(seconds * data_->rate, 0.0, double(data_->frames));
    reader_->Seek(long(position_));
    ahead_.assign(std::size_t(data_->channels), 0);
    aheadFrames_ = 1;
    between_ = 0;
    isAtEnd_ = hasEnded_ = false;
}

// Fills `ahead_` up to `frames` frames, going back to the start in a loop and adding silence after
// the end. `hasTurned` keeps an empty clip from looping forever: a second read of nothing in a row
// ends it.
void Voice::LookAhead(std::size_t frames) {
    std::size_t width = std::size_t(data_->channels);
    if (ahead_.size() < frames * width)
        ahead_.resize(frames * width);
    bool hasTurned = false; // at the end, without having found anything at the start
    while (aheadFrames_ < frames && !isAtEnd_) {
        int got = reader_->Read(ahead_.data() + aheadFrames_ * width, int(frames - aheadFrames_));
        aheadFrames_ += std::size_t(got);
        if (got > 0) {
            hasTurned = false;
        } else if (loops && !hasTurned) {
            reader_->Seek(0);
            hasTurned = true;
        } else {
            isAtEnd_ = true;
        }
    }
    std::fill(ahead_.begin() + long(aheadFrames_ * width), ahead_.end(), 0.0f);
}

// A smooth curve through four samples, between the second and the third.
static float Between(float a, float b, float c, float d, float part) {
    // Gives b at 0 and c at 1, so neighbouring stretches join. It may swing beyond its samples: 0,
    // 1, 1, 0 gives 1.125 halfway.
    float slope = (c - a) / 2, bend = a - 2.5f * b + 2 * c - d / 2,
          twist = (d - a) / 2 + 1.5f * (b - c);
    return ((twist * part + bend) * part + slope) * part + b;
}

void Voice::Mix(std::vector<float>& mix, int frames) {
    // Grows even while paused or delayed, so that a recording holds silence for that time.
    if (isHeard)
        heard.resize(heard.size() + std::size_t(frames) * 2);
    if (isPaused || hasEnded_)
        return;
    // A delay of 0.01 seconds leaves 480 frames silent; one that outlasts the piece only grows
    // shorter.
    int start = int(std::min(delay * Mixer::Rate, double(frames)));
    delay -= double(frames) / Mixer::Rate;
    if (start == frames)
        return;
    delay = 0;

    double step = std::max(pitch, 0.0f) * data_->rate / double(Mixer::Rate);
    int count = frames - start;
    std::size_t last = std::size_t(between_ + step * count);
    // For 500 frames of a clip at 44,100, the step is 0.91875 and `last` 459, with 0.375 left for
    // `between_`. The curve reaches three frames beyond `last`, hence 463.
    LookAhead(last + 4);
    // Without this, the first piece would fade in from silence.
    if (!std::exchange(hasBegun_, true))
        last_ = {volume, left, right};
    int second = data_->channels > 1 ? 1 : 0;
    float* record = isHeard ? heard.data() + heard.size() - std::size_t(count) * 2 : nullptr;
    for (int i = 0; i < count; ++i) {
        double place = between_ + step * i;
        std::size_t frame = std::size_t(place);
        float part = float(place - double(frame)), way = float(i + 1) / float(count);
        auto sample = [&](int channel) {
            return std::lerp(last_.volume, volume, way) *
                   Between(At(frame, channel), At(frame + 1, channel), At(frame + 2, channel),
                           At(frame + 3, channel), part);
        };
        float a = sample(0), b = second ? sample(1) : a;
        if (record) {
            record[2 * i] = a;
            record[2 * i + 1] = b;
        }
        mix[std::size_t(start + i) * 2] += a * std::lerp(last_.left, left, way);
        mix[std::size_t(start + i) * 2 + 1] += b * std::lerp(last_.right, right, way);
    }
    last_ = {volume, left, right};

    between_ += step * count - double(last);
    position_ += step * count;
    if (loops && data_->frames > 0)
        position_ = std::fmod(position_, double(data_->frames));
    // The next piece begins at frame `last` + 1; if nothing was read that far, only silence is
    // left.
    hasEnded_ = isAtEnd_ && last + 1 >= aheadFrames_;
    std::size_t gone = std::min(last, aheadFrames_), width = std::size_t(data_->channels);
    ahead_.erase(ahead_.begin(), ahead_.begin() + long(gone * width));
    aheadFrames_ -= gone;
}

} // namespace engine
