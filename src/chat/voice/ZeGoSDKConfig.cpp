#include "chat/voice/ZeGoSDKConfig.h"

#include "chat/voice/ChatVoiceSystem.h"
#include "engine/files/Files.h"
#include "engine/voice/Spectrum.h"
#include "engine/voice/VoiceEngine.h"
#include "engine/voice/VoiceRecording.h"

DESCRIBE(ZeGoSDKConfig, ZegoSongs)
DESCRIBE(ZEGODefaultAudio, ZeGoSDKConfig)

ZeGoSDKConfig::ZeGoSDKConfig() = default;
ZeGoSDKConfig::~ZeGoSDKConfig() = default;

// -- Into a channel and out of it -----------------------------------------------------------------------------

void ZeGoSDKConfig::CreatZeGo(bool PushPersonState, const Callback<bool>& callback, bool hasSongs,
                              bool hasPlayer) {
    auto& access = *ChatVoiceSystem::access;
    if (access.ZEGOAppID == 0) {
        Log::Info(Format("{0}为空", access.ZEGOAppID));
        return callback(false);
    }
    if (access.channelName.empty()) {
        IsJoinVoice = false;
        callback(false);
        if (PushPersonState)
            ChatVoiceSystem::PushVoice(isMicState(), 0);
        return;
    }
    if (IsJoinVoice)
        LeaveChannel();
    m_JionOk = callback;
    IsPush = PushPersonState;
    if (!HasEngine())
        Init();
    if (!std::exchange(access.isReConnect, false))
        SetMicrophone(false);
    IsJoinVoice = false;
    _oldToken = access.Token;
    _oldchannel = access.channelName;
    m_IsOpenVoiceState = isMicState();
    Engine().Join(access.Token, {this, &ZeGoSDKConfig::OnJoined});
    if (!recording_) // while the user tries their voice nobody hears it
        StartPushStream();
    if (hasSongs)
        CreatMusic({});
    if (hasSongs || hasPlayer)
        CreatMediaPlayer();
}

void ZeGoSDKConfig::Init() {
    Engine().publishes.Add({this, &ZeGoSDKConfig::onRoomStreamUpdate});
    Engine().present.Add({this, &ZeGoSDKConfig::OnRoomUserUpdate});
    EnableAEC(true);
}

void ZeGoSDKConfig::OnRoomUserUpdate(const std::string& user, bool isAdded) {
    Log::Info(Format(isAdded ? "RangeAudio--user {0} enter room {1}"
                             : "RangeAudio--user {0} exit room {1}",
                     user, _oldchannel));
}

void ZeGoSDKConfig::onRoomStreamUpdate(const std::string& user, bool isAdded) {
    constexpr float volume = 1.6f;
    if (isAdded)
        Engine().Play(user, volume);
    else
        Engine().Stop(user);
}

void ZeGoSDKConfig::LeaveChannel() {
    ChatSdkBase::LeaveChannel();
    if (!HasEngine())
        return;
    if (!ChatVoiceSystem::access->isReConnect)
        MuteButtonTapped(false, RoomHears::Nothing, {});
    Log::Info("RangeAudio-离开频道");
    StopPushStream();
    StopRecordingCapturedData();
    m_IsOpenVoiceState = isMicState();
    EnableInEarMonitoring(false);
    EnableAux(false);
    _oldToken = _oldchannel = "";
    DropMusic();
    DropPlayers();
    Engine().Leave();
    IsJoinVoice = false;
}

void ZeGoSDKConfig::DestroySDK() {
    DropMusic();
    DropPlayers();
    IsJoinVoice = false;
    ZegoSongs::DestroySDK();
}

void ZeGoSDKConfig::StartPushStream() {
    isPublishing_ = true;
    Engine().Publish(true);
}
void ZeGoSDKConfig::StopPushStream() {
    isPublishing_ = false;
    if (HasEngine())
        Engine().Publish(false);
}

// -- Microphone and speaker -------------------------------------------------------------------------------------

void ZeGoSDKConfig::MuteButtonTapped(bool isOpen, RoomHears ofIt, const Callback<bool>& act) {
    if (!HasEngine()) {
        Log::Info("RangeAudio-打开语音----失败,语音未准备");
        return act(false);
    }
    SetMicrophone(isOpen);
    m_IsOpenVoiceState = isMicState();
    act(m_IsOpenVoiceState);
    if (ofIt == RoomHears::Microphone && IsJoinVoice && isPublishing_)
        ChatVoiceSystem::PushVoice(m_IsOpenVoiceState, 0);
    TapVoiceVolume();
}

bool ZeGoSDKConfig::isSpeakerState() const { return HasEngine() && !engine_->IsMuted(); }

void ZeGoSDKConfig::MuteSpeaker(bool mute) {
    if (!HasEngine())
        return;
    Engine().MuteAll(mute);
    closeRemoteStream = !isSpeakerState();
    TapVoiceVolume();
}

void ZeGoSDKConfig::EnableAEC(bool on) {
    constexpr int decibels[] = {45, 30, 15};
    if (HasEngine())
        Engine().Voice()->CancelEcho(on, decibels[echoMode_]);
}
void ZeGoSDKConfig::SetAECMode(AECMode mode) {
    echoMode_ = mode;
    EnableAEC(true);
}

void ZeGoSDKConfig::Update() {
    constexpr double interval = 0.5; // seconds
    if (!isMicState() || !IsJoinVoice || !isPublishing_ ||
        Clock::SinceStart() < leveledAt_ + interval)
        return;
    leveledAt_ = Clock::SinceStart();
    SpeakVolume = Engine().Voice()->Level();
    TellVolume();
}

// -- What the user gives to the others ----------------------------------------------------------------------------

void ZeGoSDKConfig::StartAudioSpectrumMonitor(bool on) {
    if (!HasEngine())
        return;
    Engine().Voice()->mixed.Remove({this, &ZeGoSDKConfig::OnFrame});
    if (on)
        Engine().Voice()->mixed.Add({this, &ZeGoSDKConfig::OnFrame});
}
void ZeGoSDKConfig::OnFrame(const std::vector<float>& samples) {
    constexpr double interval = 0.1;
    if (Clock::SinceStart() < spectrumAt_ + interval)
        return;
    spectrumAt_ = Clock::SinceStart();
    sampleData = engine::Spectrum(samples);
}

void ZeGoSDKConfig::StartAudioDataObserver(int channels) {
    StopAudioDataObserver();
    observedChannels_ = channels;
    if (HasEngine())
        Engine().Voice()->mixed.Add({this, &ZeGoSDKConfig::OnMixed});
}
void ZeGoSDKConfig::StopAudioDataObserver() {
    if (HasEngine())
        Engine().Voice()->mixed.Remove({this, &ZeGoSDKConfig::OnMixed});
}
void ZeGoSDKConfig::OnMixed(const std::vector<float>& samples) {
    std::string bytes;
    for (float sample : samples) {
        auto number = std::int16_t(std::lround(std::clamp(sample, -1.f, 1.f) * 32767));
        for (int channel = 0; channel < observedChannels_; ++channel)
            bytes.append(reinterpret_cast<const char*>(&number), sizeof(number));
    }
    onMixedAudioData(bytes);
}

void ZeGoSDKConfig::StartRecordingCapturedData(const std::string& path) {
    StopRecordingCapturedData();
    if (!HasEngine())
        return;
    recorded_ = path;
    recording_ = std::make_unique<engine::VoiceRecording>();
    Engine().Voice()->captured.Add({this, &ZeGoSDKConfig::OnCaptured});
}
void ZeGoSDKConfig::OnCaptured(const std::vector<float>& samples) { recording_->Add(samples); }

void ZeGoSDKConfig::StopRecordingCapturedData() {
    auto recording = std::exchange(recording_, nullptr);
    if (!recording)
        return;
    if (HasEngine())
        Engine().Voice()->captured.Remove({this, &ZeGoSDKConfig::OnCaptured});
    if (auto written = engine::Files::Write(recorded_, recording->Finish()); !written)
        Log::Error(written.error());
}
