// AgoraSDKConfig: the first service for voices, for rooms in which people only talk.
// Not in use yet: AdjustaudioMixingVolume, CurrenAudioPlayPosition, CheckVioceDevice.
#pragma once

#include "chat/voice/ChatSdkBase.h"

namespace engine {
class MusicPlayer;
}

class AgoraSDKConfig final : public ChatSdkBase {
    DESCRIBED(AgoraSDKConfig)
    AgoraSDKConfig() : ChatSdkBase(2) {}

    class AudioDeviceCheck; // each in its own file
    class PlayMusicFlie;

    void LeaveChannel() override;

    // The user hears themselves so many seconds later.
    void TestStartRecord(int seconds, const std::string& file) override;

    // A file, once. The room always hears it, too.
    void MusicStart(const Callback<bool>& act, const std::string& path, bool isAux) override;
    void MusicStop(bool isAux) override;
    void MusicPause(const Callback<bool>& act) override;
    void MusicResume(const Callback<bool>& act) override;
    void AdjustaudioMixingVolume(int volume);           // 100: as it is
    std::optional<int> CurrenAudioPlayPosition() const; // milliseconds

    void CheckVioceDevice(int intervalInSeconds); // tries the first microphone

protected:
    void Ending() override;

private:
    void DropMusic();

    Ref<engine::MusicPlayer> music_; // from its start to its end
    Ref<AudioDeviceCheck> audioDeviceCheck;
};
