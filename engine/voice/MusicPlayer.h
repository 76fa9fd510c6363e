// MusicPlayer: plays a sound, or several that belong together and of which one is heard, such as a song with
// and without its singer.
//
//   player->Set({song, accompaniment});
//   player->SetTrack(1);
//   player->Play();
#pragma once

#include "engine/sound/SoundSource.h"

#include <atomic>

namespace engine {

class MusicPlayer final : public Object {
    DESCRIBED(MusicPlayer)
    MusicPlayer();

    // All are as fast. With an `end`, in seconds, only that part of them is there.
    void Set(const std::vector<Ref<SoundClip>>& tracks, double begin = 0, double end = 0);
    // A file of the device. `done` hears whether it can be played; the last one asked for counts, and the others fail
    // as `Replaced`.
    void Load(const std::string& path, const Callback<Result<void>>& done);
    static constexpr std::string_view Replaced = "another one was asked for";

    void Play(); // from where it was paused or set to
    void Pause();
    void Stop(); // back to its start
    bool IsPlaying() const { return source_->IsPlaying(); }

    long Position() const; // milliseconds
    long Length() const;
    void SetPosition(long milliseconds);

    void SetTrack(int number);                                 // while it plays, too
    void SetVolume(float volume) { source_->volume = volume; } // 1: as it is
    void SetSpeed(float speed);                                // no note changes
    void SetPitch(float ratio);
    void SetPan(float side); // -1 is left, 1 is right

    Listeners<long> progressed; // where it is, every 30 ms
    Listeners<> ended;

    const Ref<SoundSource>& Source() const { return source_; } // for OwnVoice::Mix

protected:
    void Ending() override;

private:
    // What its readers look at, on the mixer's thread.
    struct Settings {
        std::atomic<int> track = 0;
        std::atomic<float> ratio = 1, left = 1, right = 1;
    };
    class Reader;
    void Put(const std::vector<std::shared_ptr<const SoundData>>& tracks, double begin, double end);
    void Tell();

    std::shared_ptr<Settings> settings_ = std::make_shared<Settings>();
    Ref<Node> node_;
    Ref<SoundSource> source_;
    float speed_ = 1, pitch_ = 1;
    double told_ = 0;
    int loads_ = 0;
};

} // namespace engine
