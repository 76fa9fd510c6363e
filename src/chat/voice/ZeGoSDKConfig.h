// ZeGoSDKConfig: the second service for voices, which brings along music, effects and recordings.
// Not in use yet: EnableAEC.
#pragma once

#include "chat/voice/ZegoSongs.h"

namespace engine {
class VoiceRecording;
}
class ZEGORangeAudio;

class ZeGoSDKConfig final : public ZegoSongs {
    DESCRIBED(ZeGoSDKConfig)
    ZeGoSDKConfig();
    ~ZeGoSDKConfig() override;

    void Join(ZegoChatType type, MicrophoneIs microphone, const Callback<bool>& joined) override;
    void LeaveChannel() override;
    void Update() override;

    // Takes the loudspeakers out of the microphone.
    void EnableAEC(bool on);
    enum AECMode { Aggressive, Medium, Soft };
    void SetAECMode(AECMode mode);

    // How loud each of 64 bands is of what the user gives to the others, ten times a second.
    void StartAudioSpectrumMonitor(bool on);
    std::vector<float> sampleData = std::vector<float>(64);

    // The user's voice with the music, as 16-bit samples, 48,000 a second.
    void StartAudioDataObserver(int channels);
    void StopAudioDataObserver();
    Listeners<std::string> onMixedAudioData;

    // The user's voice alone, into a file.
    void StartRecordingCapturedData(const std::string& path);
    void StopRecordingCapturedData();

    void TestStartRecord(int seconds, const std::string& file) override;
    void TestStopRecord() override;

protected:
    void Ending() override;

private:
    void DropRange();
    void OnFrame(const std::vector<float>& samples);
    void OnMixed(const std::vector<float>& samples);
    void OnCaptured(const std::vector<float>& samples);

    Ref<ZEGORangeAudio> range_; // where one hears those who stand near
    double spectrumAt_ = 0;
    int observedChannels_ = 2;
    std::unique_ptr<engine::VoiceRecording> recording_;
};
