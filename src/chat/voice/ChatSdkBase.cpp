#include "chat/voice/ChatSdkBase.h"

#include "chat/presets/PresetEffect2.h"
#include "chat/voice/ChatVoiceSystem.h"
#include "chat/voice/PersonalChatVoice.h"
#include "components/music/MusicBinderComponent.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/voice/VoiceEngine.h"

DESCRIBE(ChatSdkBase, Object)

void ChatSdkBase::DestroySDK() {
    if (engine_)
        DestroyNow(engine_);
}
void ChatSdkBase::Ending() { DestroySDK(); }

engine::VoiceEngine& ChatSdkBase::Engine() {
    if (engine_)
        return *engine_;
    engine_ = Create<engine::VoiceEngine>();
    engine_->closed.Add({this, [this] {
                             IsJoinVoice = false;
                             ChatVoiceSystem::OnLost();
                         }});
    for (const Text& user : *MainAccountData::blockUser)
        engine_->Mute(user, true);
    return *engine_;
}
void ChatSdkBase::MuteSomeOneSpeaker(const std::vector<std::string>& uids, bool mute) {
    if (engine_) // a new engine asks for the blocked ones itself
        for (const std::string& user : uids)
            engine_->Mute(user, mute);
}

void ChatSdkBase::OnJoined(bool isIn) {
    IsJoinVoice = isIn;
    auto& access = *ChatVoiceSystem::access;
    // After a refusal the channel is forgotten, or the next way into this room would be a silent one.
    (isIn ? access.lostChannel : access.channelName).clear();
    std::exchange(m_JionOk, {})(isIn);
}

bool ChatSdkBase::IsMicrophoneOpen() const { return engine_ && engine_->Voice()->IsOpen(); }

bool ChatSdkBase::SetMicrophone(bool isOpen) {
    if (!engine_)
        return false;
    if (!isOpen) {
        engine_->Voice()->Close();
        return true;
    }
    auto opened = engine_->Voice()->Open();
    if (!opened) {
        Log::Warning(opened.error());
        PersonalChatVoice::Instance()->SayNobodyHears();
    }
    return bool(opened);
}

void ChatSdkBase::EnableInEarMonitoring(bool on) {
    if (!HasEngine())
        return;
    if (on)
        Engine().Voice()->Monitor();
    else
        Engine().Voice()->StopMonitor();
}

void ChatSdkBase::TapVoiceVolume() {
    MusicBinderComponent::BackGroundMusciVolume(!closeRemoteStream || m_IsOpenVoiceState, 0.75f);
}

void ChatSdkBase::TellVolume() {
    constexpr double pause = 0.9; // every second level is enough
    if (!IsPush)
        return Watcher::Dispatch(MessageTypes::voicevolumechange, SpeakVolume);
    const double now = Clock::SinceStart();
    if (now < toldAt_ + pause)
        return;
    toldAt_ = now;
    ChatVoiceSystem::PushVoice(m_IsOpenVoiceState, SpeakVolume);
}

// Others go on seeing the last volume until they are told of silence.
void ChatSdkBase::TellSilence() {
    toldAt_ = -1; // the next word is told at once
    const bool talked = std::exchange(SpeakVolume, 0.f) > 0;
    if (!IsPush && talked) // games tell the others themselves
        Watcher::Dispatch(MessageTypes::voicevolumechange, 0.f);
    else if (IsPush && ChatVoiceSystem::access->isToldOpen)
        ChatVoiceSystem::PushVoice(true, 0);
}

void ChatSdkBase::ChangeVoice(const PresetEffect2& preset) {
    Engine().Voice()->changer.Set({
        .pitch = preset.Pitch,
        .band = preset.pindai,
        .bandGain = float(preset.zengyizhi),
        .reverberance = std::max(preset.reverberance, float(preset.hunxiang)),
        .roomSize = std::max(preset.roomSize, float(preset.hunxiang_chixuqiangdu)),
        .damping = preset.damping,
        .toneLow = preset.toneLow,
        .toneHigh = preset.toneHigh,
        .preDelay = std::max(preset.preDelay, float(preset.delayLength)),
    });
}
