/*
 * Lets a node play a clip through a voice in the mixer. A source has a voice just while it plays
 * or pauses, and stands in the world's list of sources for that same time: Play makes both, Drop
 * ends both. Fields such as `volume` reach the voice only through Follow, once in Play and then
 * from the world each frame. Whatever reads or changes the state of the voice holds the mixer's
 * lock.
 */
#include "engine/sound/SoundSource.h"

#include "engine/base/Type.h"
#include "engine/sound/SoundListener.h"
#include "engine/sound/SoundWorld.h"

namespace engine {

DESCRIBE(SoundSource, Behaviour,
         FIELDS(clip_, volume, pitch, loops, isMuted, playsAtOnce, space, nearest, farthest,
                rolloff, spread),
         METHODS(Pause, Stop))
DESCRIBE(SoundListener, Behaviour)

void SoundListener::Enabled() { SoundWorld::Get().listeners.push_back(&ThisNode()); }
void SoundListener::Disabled() { std::erase(SoundWorld::Get().listeners, &ThisNode()); }

void SoundSource::Enabled() {
    if (playsAtOnce)
        Play();
}
void SoundSource::Disabled() { Stop(); }
void SoundSource::Destroyed() { Destroy(own_); }

void SoundSource::SetClip(const Ref<SoundClip>& clip) {
    Stop();
    clip_ = clip;
    // Setting the own clip again keeps it alive; another one ends it.
    if (own_ != clip)
        Destroy(std::exchange(own_, nullptr));
}
void SoundSource::SetOwnClip(const Ref<SoundClip>& clip) {
    // SetClip goes first: it must still find the previous own clip in `own_` to destroy it.
    SetClip(clip);
    own_ = clip;
}

void SoundSource::Play(float delay) {
    if (!IsRunning() || !clip_)
        return;
    SoundWorld& world = SoundWorld::Get(); // takes the lock when it begins
    auto lock = Mixer::Get().Lock();
    // Resuming keeps the place in the clip and ignores `delay`.
    if (voice_ && voice_->isPaused) {
        voice_->isPaused = false;
        return;
    }
    if (!voice_) {
        voice_ = std::make_shared<Voice>(clip_->Data());
        Mixer::Get().Add(voice_);
        world.sources.push_back(this);
    }
    voice_->SetTime(std::exchange(start_, 0));
    voice_->delay = delay;
    // Before the lock goes, or the first piece could be mixed with a new voice's full volume on
    // both ears.
    Follow(world.Listener());
}

void SoundSource::Pause() {
    auto lock = Mixer::Get().Lock();
    if (voice_)
        voice_->isPaused = true;
}

void SoundSource::Stop() {
    start_ = 0;
    Drop();
}

void SoundSource::Drop() {
    if (!voice_)
        return;
    auto lock = Mixer::Get().Lock();
    Mixer::Get().Remove(voice_.get());
    voice_ = nullptr;
    std::erase(SoundWorld::Get().sources, this);
}

bool SoundSource::IsPlaying() const {
    auto lock = Mixer::Get().Lock();
    return voice_ && !voice_->isPaused && !voice_->HasEnded();
}

float SoundSource::Time() const {
    auto lock = Mixer::Get().Lock();
    return voice_ ? float(voice_->Time()) : start_;
}

void SoundSource::SetTime(float seconds) {
    auto lock = Mixer::Get().Lock();
    if (voice_)
        voice_->SetTime(seconds);
    else
        start_ = seconds;
}

void SoundSource::Follow(const Node* listener) {
    Voice& voice = *voice_;
    voice.volume = std::max(volume, 0.0f);
    voice.pitch = pitch;
    voice.loops = loops;
    voice.isHeard = !playing.IsEmpty();
    // Muting acts on the ears and not on `voice.volume`, so recordings through `playing` still get
    // the sound.
    float loudness = isMuted ? 0 : 1, aside = 0;
    if (listener && space > 0) {
        Vector3 way = ThisNode().Position() - listener->Position();
        float distance = std::clamp(way.Length(), nearest, std::max(nearest, farthest));
        // With nearest 1, Natural gives 1/4 at a distance of 4. Linear, from 10 to 110, gives 0.5
        // at 60; with `space` 0.5 that becomes 0.75.
        float reached = rolloff == Rolloff::Natural
                            ? nearest / std::max(distance, 1e-3f)
                            : (farthest - distance) / std::max(farthest - nearest, 1e-3f);
        loudness *= std::lerp(1.0f, std::clamp(reached, 0.0f, 1.0f), std::min(space, 1.0f));
        aside = Vector3::Dot(listener->Right(), way.Normalised()) * std::min(space, 1.0f) *
                std::clamp(1 - spread / 180, 0.0f, 1.0f);
    }
    // What lies wholly to one side reaches the other ear more faintly.
    constexpr float shadow = 0.7f;
    // Wholly to the right, `aside` is 1 and the left ear gets 0.3; a spread of 90 halves `aside`,
    // which makes it 0.65.
    voice.left = loudness * (1 - shadow * std::max(aside, 0.0f));
    voice.right = loudness * (1 - shadow * std::max(-aside, 0.0f));
}

} // namespace engine
