/*
 * Drives a VideoStream from the frame loop: the player keeps the time, and the stream is asked for
 * the picture and sound that belong to it. Open makes the stream, PerFrame waits until it is open
 * and has a first picture, and from then on advances time_, shows pictures and looks for the end.
 * Play before that point is merely remembered in isPlaying_, and GoOn acts on it. Listeners may
 * stop the player or change its film in the middle of a frame, so the state is checked again after
 * they were called.
 */
#include "engine/video/VideoPlayer.h"

#include "engine/base/PerWorld.h"
#include "engine/base/Type.h"
#include "engine/base/Worker.h"
#include "engine/scene/Clock.h"
#include "engine/video/VideoStream.h"

#include <cmath>

namespace engine {

DESCRIBE(VideoPlayer, Behaviour, FIELDS(address_, target, stretches, source, volume, loops),
         METHODS(Prepare, Play, Pause, Stop))

namespace {

class StreamSound : public SoundReader {
public:
    explicit StreamSound(const std::weak_ptr<VideoStream>& stream) : stream_(stream) {}
    int Read(float* samples, int frames) override {
        auto stream = stream_.lock();
        if (!stream)
            return 0;
        // Reports the full count whatever the stream had to give; 0 comes once the stream is gone.
        stream->ReadSound(samples, frames);
        return frames;
    }
    void Seek(long) override {} // follows the pictures

private:
    std::weak_ptr<VideoStream> stream_;
};

// The clip holds the stream weakly, so a sound that still plays doesn't keep a dropped film alive.
Ref<SoundClip> SoundOf(const std::shared_ptr<VideoStream>& stream) {
    auto sound = std::make_shared<SoundData>();
    sound->channels = 2;
    sound->rate = VideoReader::SoundRate;
    sound->open = [stream = std::weak_ptr(stream)] {
        return std::make_unique<StreamSound>(stream);
    };
    return Create<SoundClip>("film", std::move(sound));
}

// A film that still waits for the network may take a while to end, and no frame waits for it.
PerWorld<Worker> endings;

} // namespace

void VideoPlayer::SetAddress(const std::string& address) {
    Stop();
    address_ = address;
}

void VideoPlayer::Open() {
    // A stream that exists is kept, so Play after Prepare goes on with the same one.
    if (stream_ || address_.empty() || !IsRunning())
        return;
    stream_ = std::make_shared<VideoStream>(address_);
    if (!source && !ownSource_)
        ownSource_ = ThisNode().Add<SoundSource>();
    TellNeeds();
}

void VideoPlayer::Drop() {
    if (auto speaker = Speaker(); speaker && stream_)
        speaker->SetClip(nullptr);
    if (stream_) {
        // Told to stop here, but released on the worker, where its destructor may take its time.
        stream_->Stop();
        endings->Run([stream = std::move(stream_)]() mutable { return stream.reset(), true; });
    }
    stream_ = nullptr;
    // own_ stays, so that GoOn can use it again for a film of the same size.
    isOpen_ = isPrepared_ = isPlaying_ = isOver_ = false;
    time_ = shown_ = 0;
}

void VideoPlayer::Prepare() { Open(); }

void VideoPlayer::Play() {
    Open();
    if (!stream_ || isPlaying_)
        return;
    // After the end, playing begins anew instead of ending again at once.
    if (std::exchange(isOver_, false))
        SetTime(0);
    isPlaying_ = true;
    if (isPrepared_) {
        Speaker()->Play();
        started();
    }
}

void VideoPlayer::Pause() {
    isPlaying_ = false;
    if (isPrepared_)
        Speaker()->Pause();
}

void VideoPlayer::Stop() { Drop(); }
void VideoPlayer::Disabled() { Drop(); }
void VideoPlayer::Destroyed() { Destroy(own_); }

long VideoPlayer::FrameCount() const { return std::lround(info_.length * info_.rate); }

void VideoPlayer::SetTime(double seconds) {
    if (!isPrepared_)
        return;
    time_ = std::clamp(seconds, 0.0, info_.length > 0 ? info_.length : seconds);
    isOver_ = false;
    // Else End would reckon with the picture from before the jump.
    shown_ = time_;
    stream_->Seek(time_);
}
void VideoPlayer::SetFrame(long number) {
    // Number 50 at 25 pictures a second is at 2 seconds.
    if (info_.rate > 0)
        SetTime(double(number) / info_.rate);
}

void VideoPlayer::PerFrame() {
    if (!stream_)
        return;
    if (auto film = stream_->TakeOpened()) {
        if (!*film) {
            Drop();
            return failed(film->error());
        }
        info_ = **film;
        isOpen_ = true;
        opened();
    }
    // Also when a listener of opened has just stopped the player.
    if (!isOpen_)
        return;
    TellNeeds();
    if (!isPrepared_)
        return GoOn();
    if (isPlaying_ &&
        (stream_->HasPicture() || stream_->HasSound())) // else it waits for the network
        time_ += std::min(Clock::RealFrameTime(), 1 / 3.f);
    Show();
    if (isPlaying_)
        End();
}

// Prepared with its first picture.
void VideoPlayer::GoOn() {
    if (!stream_->HasPicture())
        return;
    isPrepared_ = true;
    if (!target && info_.width > 0 &&
        (!own_ || own_->Size() != Vector2(float(info_.width), float(info_.height))))
        Destroy(std::exchange(
            own_, Create<Texture>(TextureInfo{.width = info_.width, .height = info_.height})));
    Show();
    Speaker()->SetOwnClip(SoundOf(stream_));
    // A listener of prepared may stop, pause or change the film; this one starts only if it is
    // still there and wanted.
    auto stream = stream_;
    prepared();
    if (stream != stream_ || !isPlaying_)
        return;
    Speaker()->Play();
    started();
}

void VideoPlayer::TellNeeds() {
    auto speaker = Speaker();
    if (!source && ownSource_)
        ownSource_->volume = volume;
    VideoStream::Needs needs;
    if (target) {
        // Pictures then come in the size of the target, which Show insists on.
        needs.width = target->Width();
        needs.height = target->Height();
        needs.stretches = stretches;
    }
    // Until it is prepared both are needed, seen and heard or not, as GoOn waits for a picture.
    bool isNew = !isPrepared_;
    needs.pictures = isNew || !Picture() || Picture()->IsSeen();
    needs.sound =
        isNew || (speaker && speaker->IsRunning() && !speaker->isMuted && speaker->volume > 0);
    stream_->SetNeeds(needs);
}

void VideoPlayer::Show() {
    stream_->SetTime(time_);
    auto picture = stream_->TakePicture();
    Ref<Texture> onto = Picture();
    // After a change of target, pictures in the old size may still come; they are dropped.
    if (!picture || !onto || picture->width != onto->Width() || picture->height != onto->Height())
        return;
    onto->Update(0, 0, picture->width, picture->height, picture->pixels, Rows::FromTop);
    shown_ = picture->time;
    newPicture(std::lround(picture->time * info_.rate));
}

void VideoPlayer::End() {
    // At 25 pictures a second, a last one from 9.96 stays until 10.
    double last = info_.rate > 0 ? shown_ + 1 / info_.rate
                                 : 0; // the last picture shows as long as the others
    // Ends a film of 10 seconds at 10.05 even if the stream hasn't reported its end.
    bool isPast = info_.length > 0 && time_ >= info_.length + 0.05;
    if (!stream_ || !(isPast || (stream_->HasEnded() && time_ >= last)))
        return;
    if (loops) {
        SetTime(0);
    } else {
        isPlaying_ = false;
        isOver_ = true;
        Speaker()->Pause();
    }
    // Told last, when the state is settled, so a listener can play again or set another film.
    ended();
}

} // namespace engine
