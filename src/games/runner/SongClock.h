// SongClock: plays a level's song and says where it is, evenly, as ears hear it. Without a song time passes all the same.
#pragma once

namespace engine {
class SoundClip;
class SoundSource;
} // namespace engine

class SongClock {
public:
    void Load(Node& from, const Ref<engine::SoundClip>& clip); // none: silence
    void Play(); // on from where it is; nothing while it plays
    void Pause();
    void Jump(float seconds); // stays paused there
    void Step();              // once a frame, before anybody asks for Now()
    float Now() const { return now_; }

private:
    Ref<engine::SoundSource> source_;
    bool isPlaying_ = false;
    float now_ = 0; // seconds
};
