// ZeGoSDKConfig: the second service for voices, which brings along music, effects and recordings. A room
// uses one of its two kinds.
#pragma once

#include "chat/voice/ZegoSongs.h"

namespace engine {
class VoiceRecording;
}

enum class RoomHears { Nothing, Microphone }; // whether others are told that it is open

class ZeGoSDKConfig : public ZegoSongs {
    DESCRIBED(ZeGoSDKConfig)
    ZeGoSDKConfig();
    ~ZeGoSDKConfig() override;

    void DestroySDK() override;
    void LeaveChannel() override;
    // Into the channel of ChatVoiceSystem::access.
    virtual void CreatZeGo(bool PushPersonState, const Callback<bool>& callback, bool hasSongs,
                           bool hasPlayer);
    virtual void Update(); // every frame
    bool isMicState() const { return IsMicrophoneOpen(); }
    bool isSpeakerState() const; // the others are heard

    void MuteButtonTapped(bool isOpen, RoomHears ofIt, const Callback<bool>& act);
    void MuteSpeaker(bool mute); // the others
    void EnableAEC(bool on);     // takes the loudspeakers out of the microphone
    enum AECMode { Aggressive, Medium, Soft };
    void SetAECMode(AECMode mode);
    void StartPushStream(); // the others hear the user
    void StopPushStream();

    // How loud each of 64 bands is of what the user gives to the others, ten times a second.
    void StartAudioSpectrumMonitor(bool on);
    std::vector<float> sampleData = std::vector<float>(64);

    // The user's voice with the music, as 16-bit samples, 48,000 a second.
    void StartAudioDataObserver(int channels);
    void StopAudioDataObserver();
    Listeners<std::string> onMixedAudioData;

    void StartRecordingCapturedData(const std::string& path);
    void StopRecordingCapturedData();

protected:
    virtual void Init(); // of a new engine
    virtual void OnRoomUserUpdate(const std::string& user, bool isAdded);

private:
    void onRoomStreamUpdate(const std::string& user, bool isAdded);
    void OnFrame(const std::vector<float>& samples);
    void OnMixed(const std::vector<float>& samples);
    void OnCaptured(const std::vector<float>& samples);

    bool isPublishing_ = false;
    AECMode echoMode_ = Aggressive;
    double leveledAt_ = 0, spectrumAt_ = 0;
    int observedChannels_ = 2;
    std::unique_ptr<engine::VoiceRecording> recording_;
};

// Everybody hears everybody; ZEGORangeAudio is the other kind.
class ZEGODefaultAudio final : public ZeGoSDKConfig {
    DESCRIBED(ZEGODefaultAudio)
};
