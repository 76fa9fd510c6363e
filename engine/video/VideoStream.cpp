/*
 * Runs a VideoReader on one thread and hands its pictures and sound to other threads through two
 * short queues. Callers leave their wishes in `needs_`, `seek_` and `time_` and wake the thread
 * through `changed_`; Work waits there and lets Follow take one step at a time. Queues and wishes
 * are touched under `mutex_`, but the reader's Seek and Read run without it, so Follow looks after
 * each of them whether a new seek has come in between.
 */
#include "engine/video/VideoStream.h"

#include <algorithm>

namespace engine {

static constexpr std::size_t PicturesAhead = 4;
static constexpr std::size_t SoundAhead =
    VideoReader::SoundRate; // samples of both ears: half a second

// The thread starts inside the initializer list, so `thread_` has to stay the last member: Work
// uses all the others at once.
VideoStream::VideoStream(std::string address)
    : address_(std::move(address)), thread_([this] { Work(); }) {}

VideoStream::~VideoStream() {
    Stop();
    thread_.join();
}

void VideoStream::Stop() {
    {
        // `isStopped_` is atomic for the reader's sake, yet it is set under the lock: otherwise
        // the notice could fall between Work's check and its sleep, and be lost.
        std::lock_guard lock(mutex_);
        isStopped_ = true;
    }
    changed_.notify_one();
}

void VideoStream::SetNeeds(const Needs& needs) {
    std::lock_guard lock(mutex_);
    if (needs == needs_)
        return;
    // What wasn't read so far, or is of another size, has to be looked for.
    if ((needs.pictures && !needs_.pictures) || (needs.sound && !needs_.sound) ||
        needs.width != needs_.width || needs.height != needs_.height ||
        needs.stretches != needs_.stretches)
        seek_ = seek_.value_or(time_);
    needs_ = needs;
    hasNewNeeds_ = true;
    changed_.notify_one();
}

void VideoStream::Seek(double seconds) {
    std::lock_guard lock(mutex_);
    // `time_` moves along, so that pictures read after the seek are measured against the new place
    // and not the old one.
    seek_ = time_ = seconds;
    pictures_.clear();
    sound_.clear();
    hasNoPictures_ = hasNoSound_ = false;
    changed_.notify_one();
}

void VideoStream::SetTime(double seconds) {
    std::lock_guard lock(mutex_);
    time_ = seconds;
}

std::optional<Result<VideoInfo>> VideoStream::TakeOpened() {
    std::lock_guard lock(mutex_);
    return std::exchange(opened_, std::nullopt);
}

std::optional<VideoPicture> VideoStream::TakePicture() {
    std::lock_guard lock(mutex_);
    std::optional<VideoPicture> latest;
    // Of all that are due only the last is kept. With `time_` at 1.0 and pictures at 0.96, 1.0 and
    // 1.04, the first is dropped, the second returned and the third stays. The small margin
    // forgives rounding.
    while (!pictures_.empty() && pictures_.front().time <= time_ + 1e-4) {
        latest = std::move(pictures_.front());
        pictures_.pop_front();
    }
    if (latest)
        changed_.notify_one();
    return latest;
}

bool VideoStream::HasPicture() const {
    std::lock_guard lock(mutex_);
    // While a seek is pending, the queue may still hold pictures of the old place or size, so it
    // doesn't count.
    return !seek_ && (!pictures_.empty() || hasNoPictures_ || !needs_.pictures);
}
bool VideoStream::HasSound() const {
    std::lock_guard lock(mutex_);
    return !seek_ && needs_.sound && !sound_.empty();
}

bool VideoStream::HasEnded() const {
    std::lock_guard lock(mutex_);
    bool isPictureOver = hasNoPictures_ && pictures_.empty();
    bool isSoundOver = hasNoSound_ && sound_.empty();
    // Before the film is open `info_` is empty, so this is false and a film still opening doesn't
    // count as ended.
    bool isRead = // a song whose sound is off isn't read, and ends by its length
        (needs_.pictures && info_.width > 0) || (needs_.sound && info_.hasSound);
    return !seek_ && isRead && (isPictureOver || !needs_.pictures) &&
           (isSoundOver || !needs_.sound);
}

void VideoStream::ReadSound(float* samples, int frames) {
    constexpr double tolerance = 0.1; // seconds before it is brought back to the pictures
    std::size_t wanted = std::size_t(frames) * 2;
    std::fill_n(samples, wanted, 0.0f);
    std::lock_guard lock(mutex_);
    double late = time_ - soundTime_;
    // Sound that is too far ahead stays in the queue, and silence is played until the pictures
    // have caught up.
    if (sound_.empty() || late < -tolerance)
        return;
    // Counts single floats, two to a moment, and moves `soundTime_` along so that it stays the
    // time of the first one left.
    auto drop = [&](std::size_t count) {
        count = std::min(count, sound_.size());
        sound_.erase(sound_.begin(), sound_.begin() + long(count));
        soundTime_ += double(count / 2) / VideoReader::SoundRate;
    };
    // Being 0.2 seconds late drops about 9600 pairs, 19200 floats. If that empties the queue, the
    // silence filled in above is what is heard.
    if (late > tolerance)
        drop(std::size_t(late * VideoReader::SoundRate) * 2);
    std::size_t there = std::min(wanted, sound_.size());
    std::copy_n(sound_.begin(), there, samples);
    drop(there);
    changed_.notify_one();
}

// -- On its thread -------------------------------------------------------------------------------------------

bool VideoStream::IsHungry() const {
    // The same limits as in Follow, so that Work doesn't wake for a step that would read nothing.
    // The caller holds the lock.
    return (needs_.pictures && !hasNoPictures_ && pictures_.size() < PicturesAhead) ||
           (needs_.sound && !hasNoSound_ && sound_.size() < SoundAhead);
}

void VideoStream::Work() {
    // Opening may take long, so it runs before the lock is taken; Stop reaches it through
    // `isStopped_`.
    auto opened = VideoReader::Open(address_, isStopped_);
    std::unique_lock lock(mutex_);
    if (!opened) {
        opened_ = Failure(opened.error());
        return;
    }
    reader_ = *std::move(opened);
    opened_ = info_ = reader_->Info();
    hasNoPictures_ = info_.width == 0;
    hasNoSound_ = !info_.hasSound;
    // Makes the first step hand `needs_` to the reader, even if nobody has called SetNeeds.
    hasNewNeeds_ = true;
    while (true) {
        changed_.wait(lock, [this] { return isStopped_ || seek_ || hasNewNeeds_ || IsHungry(); });
        if (isStopped_)
            return;
        Follow(lock);
    }
}

// One step, most of it without the lock.
void VideoStream::Follow(std::unique_lock<std::mutex>& lock) {
    if (std::exchange(hasNewNeeds_, false)) {
        reader_->SetSize(needs_.width, needs_.height, needs_.stretches);
        reader_->Skip(!needs_.pictures, !needs_.sound);
        if (!needs_.sound)
            sound_.clear();
    }
    if (auto place = seek_) {
        lock.unlock();
        reader_->Seek(*place);
        lock.lock();
        // `seek_` stays set here, so Work's wait ends at once and the next step seeks again.
        if (seek_ != place || hasNewNeeds_) // once more, perhaps for pictures of another size
            return;
        seek_.reset();
        pictures_.clear();
        sound_.clear();
        // Seek() has cleared both flags; a film without pictures or without sound gets its flag
        // back here.
        hasNoPictures_ = info_.width == 0;
        hasNoSound_ = !info_.hasSound;
    }
    if (needs_.sound && !hasNoSound_ && sound_.size() < SoundAhead) {
        VideoSound piece;
        lock.unlock();
        bool isThere = reader_->Read(piece);
        lock.lock();
        // The piece just read belongs to the old place and is thrown away.
        if (seek_)
            return;
        hasNoSound_ = !isThere;
        // Only an empty queue takes its time from the piece; otherwise `soundTime_` already
        // belongs to an earlier sample.
        if (sound_.empty())
            soundTime_ = piece.time;
        sound_.insert(sound_.end(), piece.samples.begin(), piece.samples.end());
    }
    if (needs_.pictures && !hasNoPictures_ && pictures_.size() < PicturesAhead) {
        VideoPicture picture;
        double from = time_;
        lock.unlock();
        bool isThere = reader_->Read(picture, from);
        lock.lock();
        if (seek_)
            return;
        hasNoPictures_ = !isThere;
        if (isThere)
            pictures_.push_back(std::move(picture));
    }
}

} // namespace engine
