// SoundEffects: short sounds by their numbers, which the others in a channel may hear too.
#pragma once

#include "engine/base/Map.h"
#include "engine/voice/MusicPlayer.h"
#include "engine/voice/OwnVoice.h"

namespace engine {

class SoundEffects final : public Object {
    DESCRIBED(SoundEffects)
    explicit SoundEffects(const Ref<OwnVoice>& voice) : voice_(voice) {}

    struct Way {
        int count = 1; // how often
        bool isShared = false;
        float pitch = 1, pan = 0, volume = 1; // see MusicPlayer
    };
    void Load(int id, const std::string& path, const Callback<bool>& done);
    // Loads it first unless that is done. `done` hears whether it plays.
    void Start(int id, const std::string& path, const Way& way, const Callback<bool>& done);
    void SetVolume(int id, float volume);

    // False for one that isn't there.
    bool Pause(int id);
    bool Resume(int id); // if it was paused
    bool Stop(int id);
    bool Unload(int id);
    std::vector<int> All() const;

    enum class Change { Started, Ended };
    Listeners<int, Change> changed; // not when stopped

protected:
    void Ending() override;

private:
    struct Effect {
        Ref<MusicPlayer> player;
        std::string path;
        bool isThere = false, isPaused = false;
        int left = 0;          // to be played
        Callback<bool> loaded; // who waits for it
        bool starts = false;   // as soon as it is there
    };
    void OnEnd(int id, Effect& effect);

    Ref<OwnVoice> voice_;
    Map<int, Effect> effects_;
};

} // namespace engine
