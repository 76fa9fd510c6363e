// ClipPlayer: plays the clips that its node's template holds, one at a time.
//
//   mClips->Play("like");
//   mClips->finished.Add({this, &CardView::OnShown});
#pragma once

#include "engine/scene/Clip.h"
#include "engine/scene/ClipTarget.h"

namespace engine {

class ClipPlayer final : public Behaviour {
    DESCRIBED(ClipPlayer)

    // From its start. Throws when there is no such clip; "" is the first one.
    void Play(const std::string& name = {});
    void Stop();                                      // leaves everything as it is
    bool IsPlaying(std::string_view name = {}) const; // "": any
    // Shows one moment without playing.
    void Show(const std::string& name, float time);
    bool HasClip(std::string_view name) const;
    Ref<ClipPlayer> AddClip(const Shared<Clip>& clip); // in place of one of its name

    Listeners<std::string> finished; // the clip's name; not when stopped
    float speed = 1;
    bool playsAtOnce = false; // whenever it starts running
    std::string atOnce;       // that clip; "" is the first one
    bool isRealTime = false;  // not held by the game's time scale

protected:
    void Enabled() override;
    void Disabled() override { Stop(); }

private:
    // A curve with what it changes.
    struct Track {
        Shared<ClipCurve> curve;
        ClipTarget target;
    };
    Shared<Clip> Find(std::string_view name) const;
    void Bind(const Shared<Clip>& clip);
    void Advance();
    void ShowAt(float time);

    List<Shared<Clip>> clips_;
    Shared<Clip> clip_; // that is playing
    std::vector<Track> tracks_;
    double time_ = 0;
    long since_ = 0;
};

} // namespace engine
