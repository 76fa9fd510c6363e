// AgoraSDKConfig: the first service for voices.
// Not in use yet: AdjustaudioMixingVolume, CurrenAudioPlayPosition, CheckVioceDevice.
#pragma once

#include "chat/voice/ChatSdkBase.h"

namespace engine {
class MusicPlayer;
}

class AgoraSDKConfig final : public ChatSdkBase {
    DESCRIBED(AgoraSDKConfig)

    class AudioDeviceCheck; // each in its own file
    class PlayMusicFlie;

    void LeaveChannel() override;
    void DestroySDK() override;
    // Into the channel of ChatVoiceSystem::access.
    void CreatAgora(bool PushPersonState, const Callback<bool>& callback);
    void Update(); // every frame

    void MuteButtonTapped(bool isOpen, const Callback<bool>& act);
    void MuteAllOtherUserStream(bool muteAll);

    // Music under the voice. `act` hears whether it was taken; of a pause and its end only that it was.
    void StartAudioMixing(const Callback<bool>& act, const std::string& path, bool loopback = false,
                          bool replace = false, int cycles = 1, int start = 0);
    void StopAudioMixing();
    void PauseAudioMixing(const Callback<bool>& act);
    void ResumeAudioMixing(const Callback<bool>& act);
    void AdjustaudioMixingVolume(int volume);           // 100: as it is
    std::optional<int> CurrenAudioPlayPosition() const; // milliseconds

    void TestStartRecord(int seconds); // with which the user hears themselves later
    void TestStopRecord();
    // Its numbers mean nothing here: see PersonalChatVoice::SetVoiceChangerParam.
    void SetAudioPreset(int) {}

    void CheckVioceDevice(int intervalInSeconds); // tries the first microphone

    bool IsEchoText = false; // the test runs

private:
    void Join();
    void OnChannel(bool isIn);
    void OnStream(const std::string& user, bool isAdded);
    void OnMixingEnd();

    Ref<engine::MusicPlayer> music_;
    Ref<AudioDeviceCheck> audioDeviceCheck;
    int cycles_ = 0; // left
    bool isPaused_ = false;
    double leveledAt_ = 0, spokeAt_ = 0;
};
