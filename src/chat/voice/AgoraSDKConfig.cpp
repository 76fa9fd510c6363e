#include "chat/voice/AgoraSDKConfig.h"

#include "chat/voice/AudioDeviceCheck.h"
#include "chat/voice/ChatVoiceSystem.h"
#include "chat/voice/PersonalChatVoice.h"
#include "engine/voice/MusicPlayer.h"
#include "engine/voice/VoiceEngine.h"

DESCRIBE(AgoraSDKConfig, ChatSdkBase)

// -- Into a channel and out of it -----------------------------------------------------------------------------

void AgoraSDKConfig::CreatAgora(bool PushPersonState, const Callback<bool>& callback) {
    const auto& access = *ChatVoiceSystem::access;
    if (access.AgoraAppID.empty()) {
        Log::Info("为空");
        return callback(false);
    }
    m_JionOk = callback;
    IsPush = PushPersonState;
    bool isSame = access.Token == _oldToken && access.channelName == _oldchannel;
    if (!HasEngine()) {
        Engine().publishes.Add({this, &AgoraSDKConfig::OnStream});
        Engine().Voice()->CancelEcho(true);
    }
    if (IsJoinVoice && isSame)
        std::exchange(m_JionOk, {})(true);
    else
        Join();
    if (access.microphone == MicrophoneIs::AsBefore)
        MuteButtonTapped(m_IsOpenVoiceState, {});
}

void AgoraSDKConfig::Join() {
    const auto& access = *ChatVoiceSystem::access;
    IsJoinVoice = false;
    _oldToken = access.Token;
    _oldchannel = access.channelName;
    Engine().Join(access.Token, {this, &AgoraSDKConfig::OnChannel});
    Engine().Publish(!IsEchoText);
}
void AgoraSDKConfig::OnChannel(bool isIn) {
    Log::Info(Format("加入频道 {0}  {1}", _oldchannel, isIn));
    OnJoined(isIn);
}
void AgoraSDKConfig::OnStream(const std::string& user, bool isAdded) {
    constexpr float volume = 2; // above 1, to hear quiet people too
    if (isAdded)
        Engine().Play(user, volume);
    else
        Engine().Stop(user);
}

void AgoraSDKConfig::LeaveChannel() {
    ChatSdkBase::LeaveChannel();
    m_IsOpenVoiceState = IsJoinVoice = IsEchoText = false;
    _oldToken = _oldchannel = "";
    PersonalChatVoice::Instance()->MusicPlayOver = {};
    if (!HasEngine())
        return;
    SetMicrophone(false);
    StopAudioMixing();
    EnableInEarMonitoring(false);
    Engine().Leave();
}
void AgoraSDKConfig::DestroySDK() {
    StopAudioMixing();
    if (audioDeviceCheck)
        DestroyNow(audioDeviceCheck);
    ChatSdkBase::DestroySDK();
}

// -- Microphone and speaker -------------------------------------------------------------------------------------

void AgoraSDKConfig::MuteButtonTapped(bool isOpen, const Callback<bool>& act) {
    m_IsOpenVoiceState = isOpen; // kept for the next channel if there is none
    if (!HasEngine())
        return act(false);
    if (!SetMicrophone(isOpen)) {
        m_IsOpenVoiceState = false;
        return act(false);
    }
    act(isOpen);
    if (IsPush && IsJoinVoice)
        ChatVoiceSystem::PushVoice(isOpen, SpeakVolume);
    TapVoiceVolume();
}

void AgoraSDKConfig::MuteAllOtherUserStream(bool muteAll) {
    if (!HasEngine())
        return;
    Engine().MuteAll(muteAll);
    closeRemoteStream = muteAll;
    TapVoiceVolume();
}

void AgoraSDKConfig::Update() {
    constexpr double interval = 0.5, breath = 2; // seconds
    constexpr float faintest = 2 / 255.f;
    if (!m_IsOpenVoiceState || IsEchoText || !HasEngine() ||
        Clock::SinceStart() < leveledAt_ + interval)
        return;
    leveledAt_ = Clock::SinceStart();
    if (Engine().Voice()->Level() < faintest) {
        if (SpeakVolume > 0 && leveledAt_ > spokeAt_ + breath)
            TellSilence();
        return;
    }
    spokeAt_ = leveledAt_;
    SpeakVolume = Engine().Voice()->Level();
    TellVolume();
}

// -- Music --------------------------------------------------------------------------------------------------------

void AgoraSDKConfig::StartAudioMixing(const Callback<bool>& act, const std::string& path,
                                      bool loopback, bool replace, int cycles, int start) {
    StopAudioMixing();
    if (!HasEngine())
        return act(false);
    music_ = Create<engine::MusicPlayer>();
    music_->ended.Add({this, &AgoraSDKConfig::OnMixingEnd});
    cycles_ = cycles;
    music_->Load(path, {this, [=, this](const Result<void>& loaded) {
                            if (!loaded) {
                                Log::Warning(loaded.error());
                                StopAudioMixing();
                                return act(false);
                            }
                            if (!loopback) // otherwise only the user hears it
                                Engine().Voice()->Mix(music_->Source());
                            if (replace)
                                SetMicrophone(false);
                            music_->SetPosition(start);
                            music_->Play();
                            act(true);
                        }});
}
void AgoraSDKConfig::StopAudioMixing() {
    isPaused_ = false;
    if (!music_)
        return;
    if (HasEngine())
        Engine().Voice()->Unmix(music_->Source());
    Destroy(std::exchange(music_, nullptr));
}
void AgoraSDKConfig::OnMixingEnd() {
    if (--cycles_ != 0) // below 0: for ever
        return music_->Play();
    Log::Info("播放完毕");
    PersonalChatVoice::Instance()->MusicPlayOver(MusicPlayState::End);
}

void AgoraSDKConfig::PauseAudioMixing(const Callback<bool>& act) {
    if (!music_ || !music_->IsPlaying())
        return act(false);
    music_->Pause();
    isPaused_ = true;
    act(true);
}
void AgoraSDKConfig::ResumeAudioMixing(const Callback<bool>& act) {
    if (!music_ || !std::exchange(isPaused_, false))
        return act(false);
    music_->Play();
    act(true);
    PersonalChatVoice::Instance()->MusicPlayOver(MusicPlayState::Resume);
}
void AgoraSDKConfig::AdjustaudioMixingVolume(int volume) {
    if (music_)
        music_->SetVolume(float(std::clamp(volume, 0, 200)) / 100);
}
std::optional<int> AgoraSDKConfig::CurrenAudioPlayPosition() const {
    return music_ ? std::optional(int(music_->Position())) : std::nullopt;
}

// -- The test -----------------------------------------------------------------------------------------------------

// Only the user hears it.
void AgoraSDKConfig::TestStartRecord(int seconds) {
    if (!HasEngine() || !SetMicrophone(true))
        return;
    Engine().Leave();
    IsJoinVoice = false;
    IsEchoText = true;
    Engine().Voice()->Monitor(float(seconds));
}
void AgoraSDKConfig::TestStopRecord() {
    if (!std::exchange(IsEchoText, false) || !HasEngine())
        return;
    Engine().Voice()->StopMonitor();
    if (!m_IsOpenVoiceState)
        SetMicrophone(false);
    if (!ChatVoiceSystem::access->Token.empty())
        Join();
}

void AgoraSDKConfig::CheckVioceDevice(int intervalInSeconds) {
    if (!audioDeviceCheck)
        audioDeviceCheck = Create<AudioDeviceCheck>();
    if (audioDeviceCheck->GetDeviceCount() > 0)
        audioDeviceCheck->LoadAudio(0, intervalInSeconds);
}
