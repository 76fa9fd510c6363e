// SoundSource: plays a clip, the same everywhere or from where its node stands.
//
//   auto horn = car->Add<SoundSource>();
//   horn->SetClip(clip);
//   horn->space = 1;
//   horn->Play();
//
// Without a device everything goes on as if there were one, as fast as the frames' time.
#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Enum.h"
#include "engine/scene/Behaviour.h"
#include "engine/sound/SoundClip.h"

namespace engine {

class Voice;

// Sound on its way, with a left and a right sample for each frame, 48,000 frames a second.
struct SoundPiece {
    static constexpr int Rate = 48000, Channels = 2;
    std::vector<float> samples;
};

// How a source grows faint between its nearest and farthest distance: by halves, or evenly to
// nothing.
ENUM(Rolloff, Natural, Linear)

class SoundSource final : public Behaviour {
    DESCRIBED(SoundSource)

    Ref<SoundClip> Clip() const { return clip_; }
    void SetClip(const Ref<SoundClip>& clip); // stops
    // One that was made for this source alone: it ends with it, or when another one takes its place.
    void SetOwnClip(const Ref<SoundClip>& clip);

    // They may change while it plays.
    float volume = 1;
    float pitch = 1; // its speed; 2 is an octave higher
    bool loops = false;
    bool isMuted = false;
    bool playsAtOnce = false; // whenever it starts running

    float space = 0; // 0: the same everywhere; 1: from its node, as the SoundListener hears it
    float nearest = 1, farthest = 500; // it doesn't grow louder or fainter beyond these
    Rolloff rolloff = Rolloff::Natural;
    float spread = 0; // degrees; from 180 on it reaches both ears alike

    // From where it was paused or set to, or from the start.
    void Play(float delay = 0);
    void Pause();
    void Stop();
    bool IsPlaying() const; // and not paused
    float Time() const;     // seconds in the clip
    void SetTime(float seconds);

    Listeners<> finished;          // not when stopped
    Listeners<SoundPiece> playing; // each frame what it played, even muted: for recordings

protected:
    void Enabled() override;
    void Disabled() override;
    void Destroyed() override;

private:
    friend class SoundWorld;
    void Follow(const Node* listener); // with the mixer's lock
    void Drop();

    Ref<SoundClip> clip_, own_;
    std::shared_ptr<Voice> voice_; // while it plays or pauses
    float start_ = 0;              // set before it plays
};

} // namespace engine
