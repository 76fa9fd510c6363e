// Timeline: clips on named tracks, each of which moves the node that is bound to it: avatars on a
// stage, a camera on its way, a draw with its lights.
//
//   Timeline:
//     bindings: {camera: Camera}
//     tracks:
//       - name: role           # bound by code, to whoever is there
//         clips: [{clip: models/clips/wave, at: 0.5}, {clip: models/clips/dance, at: 2, fade: 0.3}]
//       - name: camera
//         clips:
//           - own:             # written here
//               curves: [{field: position, keys: [{value: [0, 1, -3]}, {at: 4, value: [0, 2, -6]}]}]
//
//   timeline->Bind("role", avatar);
//   timeline->stopped.Add({this, &Stage::OnOver});
//   timeline->Play();
#pragma once

#include "engine/animation/ClipMixer.h"

namespace engine {

struct TimelineClip : Record {
    DESCRIBED(TimelineClip)
    std::string clip; // of a model
    Shared<Clip> own; // or this one
    float at = 0;
    float length = 0; // 0: the clip's; a looping clip goes round in a longer one
    float from = 0;   // where in the clip it begins
    float speed = 1;
    float fade = 0; // from what the track showed before; seconds
};

struct TimelineTrack : Record {
    DESCRIBED(TimelineTrack)
    std::string name;
    List<Shared<TimelineClip>> clips; // in the order of their times
};

ENUM(TimelineEnd, Stop, Hold, Loop) // Hold: its last moment stays, and it goes on playing

class Timeline final : public Behaviour {
    DESCRIBED(Timeline)

    void Play(); // from the start, or on from where it was held
    void Pause();
    void Stop(); // back to the start; what it moved stays where it is
    bool IsPlaying() const { return isPlaying_; }

    double Time() const { return time_; }
    void SetTime(double seconds); // shows that moment
    float Length();

    // Tracks without a node rest. Several may have one name.
    void Bind(std::string_view track, const Ref<Node>& node);
    Ref<Node> Binding(std::string_view track) const;
    std::vector<std::string> TrackNames() const;

    Listeners<> stopped; // played to its end, or Stop() was called; not when held
    List<Shared<TimelineTrack>> tracks;
    Map<std::string, Ref<Node>> bindings;
    float length = 0; // 0: up to the end of its last clip
    float speed = 1;
    TimelineEnd end = TimelineEnd::Stop;
    bool playsAtOnce = false; // whenever it starts running

protected:
    void Enabled() override;
    void Disabled() override { Stop(); }

private:
    // A track with its clips and the node that it moves, if any.
    struct Moved {
        Shared<TimelineTrack> track;
        Ref<Node> node;
        ClipMixer mixer;
        std::vector<ClipMixer::Bound> clips;
    };
    static float LengthOf(const TimelineClip& about, const Shared<Clip>& clip);
    void Find();
    void Show();
    void CallEvents(double from, double to);
    void Advance();

    std::vector<std::unique_ptr<Moved>> moved_;
    double time_ = 0;
    long since_ = 0;
    bool isPlaying_ = false, isFound_ = false;
};

} // namespace engine
