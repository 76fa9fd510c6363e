// ZegoPlayers: the music and the sound effects that the second service brings along; ZeGoSDKConfig is one.
// Not in use yet: UNLoadResource, SetAudioEffectVolume, SetReverbPreset.
#pragma once

#include "chat/voice/ChatSdkBase.h"

namespace engine {
class MusicPlayer;
class SoundEffects;
} // namespace engine

class ZegoPlayers : public ChatSdkBase {
    DESCRIBED(ZegoPlayers)

    void LeaveChannel() override;

    // -- Music: a song of the library or a file, see ZegoSongs --------------------------------------------
    engine::MusicPlayer& zegoMediaPlayer(); // made first if there is none
    void LoadResource(const std::string& path, const Callback<int>& done); // 0: it is there
    void MusicStart(const Callback<bool>& act, const std::string& path, bool isAux) override;
    void MusicStop(bool isAux) override;
    void MusicPause(const Callback<bool>& act) override;
    void MusicResume(const Callback<bool>& act) override;
    void MediaPosition(std::uint64_t position, const Callback<bool>& act); // milliseconds
    void MediaPlayerSetVolume(int volume);                                 // 100: as it is
    void MediaPlayerSetPlaySpeed(float speed);
    void EnableAux(bool on);                                   // the others hear it, too
    void SetAudioTrackIndex(int has_original, unsigned index); // 0: with its singer; 1: without

    // -- Effects, by numbers of the caller's own ------------------------------------------------------------
    void LoadResource(unsigned id, const std::string& path, const Callback<bool>& callback);
    void UNLoadResource(unsigned id, const Callback<bool>& callback);
    void StartAudioEffect(unsigned id, const std::string& path, unsigned playCount,
                          bool isPublishOut, const Callback<bool>& callback);
    void StopAudioEffect(unsigned id);
    void SetAudioEffectVolume(unsigned id, int volume, const Callback<bool>& callback);

    enum ReverbPreset {
        None,
        SoftRoom,
        LargeRoom,
        ConcertHall,
        Valley,
        RecordingStudio,
        Basement,
        Ktv,
        Popular,
        Rock,
        VocalConcert,
        Gramophone
    };
    void SetReverbPreset(ReverbPreset preset); // the kind of place in which it seems to be

    bool isTestRecord = false; // what the player has is a recording of the user's own voice

protected:
    ZegoPlayers() : ChatSdkBase(1.6f) {}
    void Ending() override;
    virtual void DropPlayers(); // they end with the channel
    void CreateAudioEffectPlayer();

    Ref<engine::MusicPlayer> m_zegoMediaPlayer;
    Ref<engine::SoundEffects> m_zegoAudioEffectPlayer;
    std::string recorded_; // the path of the latest recording
};
