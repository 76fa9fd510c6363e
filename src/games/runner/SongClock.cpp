#include "games/runner/SongClock.h"

#include "engine/sound/SoundDevice.h"
#include "engine/sound/SoundSource.h"

using engine::SoundDevice, engine::SoundSource;

void SongClock::Load(Node& from, const Ref<engine::SoundClip>& clip) {
    source_ = from.GetOrAdd<SoundSource>();
    source_->SetClip(clip);
    isPlaying_ = false;
    now_ = 0;
}

void SongClock::Play() {
    if (isPlaying_ || !source_)
        return;
    isPlaying_ = true;
    // At its end the source would begin anew.
    if (auto clip = source_->Clip(); clip && now_ < clip->Length())
        source_->Play();
}

void SongClock::Pause() {
    isPlaying_ = false;
    if (source_)
        source_->Pause();
}

void SongClock::Jump(float seconds) {
    Pause();
    now_ = seconds;
    if (!source_)
        return;
    source_->Stop();
    source_->SetTime(seconds);
}

// The source gets on in small leaps, which one would see; frames don't, but they drift off the beat. So frames lead from
// one leap to the next.
void SongClock::Step() {
    constexpr float Leap = 0.1f, Share = 0.1f;
    if (!isPlaying_)
        return;
    float next = now_ + Clock::FrameTime();
    if (source_ && source_->IsPlaying()) {
        float off = source_->Time() - SoundDevice::Ahead() - next;
        next += std::abs(off) > Leap ? off : off * Share;
    }
    now_ = std::max(now_, next);
}
