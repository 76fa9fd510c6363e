// MusicLoopControl: plays songs at a thing, one after the other.
#pragma once

namespace engine {
class SoundSource;
}

class MusicLoopControl final : public Behaviour {
    DESCRIBED(MusicLoopControl)

    struct Song {
        std::string file;
        float delay = 0; // seconds of silence before it
        float volume = 1;
        float blend = 0; // 0: as loud everywhere, 1: it comes from the thing
        // If it comes from the thing: within `near` it is loudest, beyond `far` silent.
        float near = 0, far = 500;
    };
    enum Loop { Once, OnceMore, ForEver }; // the first two are the same

    void AddClip(int loopType, const std::vector<Song>& songs); // in place of what plays
    void ClearAll();
    bool IsPlaying() const { return plays_.IsRunning() && state_ != State::Waits; }
    bool IsLoading() const { return plays_.IsRunning() && state_ == State::Loads; }

    void SetMuted(bool muted);
    void SetShare(float share); // of their own volumes, as while people talk

protected:
    void Created() override;

private:
    enum class State {
        Loads, // none of the songs has come yet
        Heard,
        Waits // none of the songs came; they are tried again later
    };

    Routine AudioPlayFinished(int loopType, std::vector<Song> songs);

    Ref<engine::SoundSource> source_; // its own: rides and others have theirs at the same thing
    Routine plays_;
    State state_ = State::Loads; // while it plays
    float share_ = 1, volume_ = 1;
};
