/*
 * Runs the voice engine for one service: joins and leaves a channel, opens the microphone, and
 * reports how loud the user talks. The engine is made on first need by Begin, so most methods do
 * nothing without it. Every change of the microphone goes through Open, which keeps talks_ and
 * tries_ true to what the device allowed. A ticket is kept from Join to LeaveChannel and marks
 * that the user is in a channel or on the way into one.
 */
#include "chat/voice/ChatSdkBase.h"

#include "chat/presets/PresetEffect2.h"
#include "chat/voice/PersonalChatVoice.h"
#include "components/music/MusicBinderComponent.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/voice/VoiceEngine.h"

DESCRIBE(ChatSdkBase, Object)

void ChatSdkBase::Ending() {
    if (engine_)
        DestroyNow(engine_);
}

// -- Into a channel and out of it -----------------------------------------------------------------------------

void ChatSdkBase::Begin() {
    constexpr int decibels = 45;
    engine_ = Create<engine::VoiceEngine>();
    engine_->Voice()->CancelEcho(true, decibels);
    // When the service closes the channel, OnLost remembers it, and ComeBack later asks for a new
    // way in.
    engine_->closed.Add({this, &ChatVoiceSystem::OnLost});
    engine_->publishes.Add({this, [this](const std::string& user, bool isAdded) {
                                if (isAdded)
                                    engine_->Play(user, loudness_);
                                else
                                    engine_->Stop(user);
                            }});
    // A new engine knows nobody, so the blocked users are muted here; MuteSomeOneSpeaker covers
    // changes after that.
    for (const Text& user : *MainAccountData::blockUser)
        engine_->Mute(user, true);
}

void ChatSdkBase::Join(ZegoChatType, MicrophoneIs microphone, const Callback<bool>& joined) {
    const std::string& ticket = ChatVoiceSystem::access->Token;
    if (ticket.empty())
        return joined(false);
    if (!engine_)
        Begin();
    // AsBefore keeps an open microphone open but never opens a closed one. This comes before the
    // early return below, so it also holds for a user who is in already.
    Open(talks_ && microphone == MicrophoneIs::AsBefore, tries_);
    // The same ticket while in the channel needs no new join; another ticket does.
    if (IsJoinVoice() && ticket == ticket_)
        return joined(true);
    // Set before the answer arrives, so that MuteButtonTapped already works during the join.
    ticket_ = ticket;
    engine_->Join(ticket, joined);
}

void ChatSdkBase::LeaveChannel() {
    ticket_.clear();
    if (!engine_)
        return;
    // Ends a try as well, and sets publishing back to on for the next channel.
    Open(false, false);
    EnableInEarMonitoring(false);
    engine_->Leave();
}

bool ChatSdkBase::IsJoinVoice() const { return engine_ && engine_->IsIn(); }

// -- Microphone and speaker -----------------------------------------------------------------------------------

bool ChatSdkBase::Open(bool talks, bool tries) {
    Result<void> opened;
    if (talks || tries)
        opened = engine_->Voice()->Open();
    else
        engine_->Voice()->Close();
    if (!opened) {
        Log::Warning(opened.error());
        PersonalChatVoice::Instance()->SayNobodyHears();
    }
    // Both flags fall when the device refuses: Open(true, false) then leaves talks_ false, and
    // callers see a closed microphone.
    talks_ = talks && opened;
    tries_ = tries && opened;
    // During a try the microphone is open but not published, even if the user was talking.
    engine_->Publish(!tries_);
    return bool(opened);
}

void ChatSdkBase::MuteButtonTapped(bool isOpen, const Callback<bool>& act) {
    // A ticket also means that there is an engine, since Join makes it first; Open relies on that.
    if (ticket_.empty())
        return act(false);
    Open(isOpen, tries_);
    act(talks_);
    TapVoiceVolume();
}

bool ChatSdkBase::isSpeakerState() const { return engine_ && !engine_->IsMuted(); }

void ChatSdkBase::MuteSpeaker(bool mute) {
    if (!engine_)
        return;
    engine_->MuteAll(mute);
    TapVoiceVolume();
}
void ChatSdkBase::MuteSomeOneSpeaker(const std::vector<std::string>& uids, bool mute) {
    if (engine_) // a new engine asks for the blocked ones itself
        for (const std::string& user : uids)
            engine_->Mute(user, mute);
}

// The room's music steps back while somebody can talk.
void ChatSdkBase::TapVoiceVolume() {
    MusicBinderComponent::BackGroundMusciVolume(isSpeakerState() || talks_, 0.75f);
}

void ChatSdkBase::EnableInEarMonitoring(bool on) {
    if (!engine_)
        return;
    if (on)
        engine_->Voice()->Monitor();
    else
        engine_->Voice()->StopMonitor();
}

void ChatSdkBase::ChangeVoice(const PresetEffect2& preset) {
    if (!engine_)
        Begin();
    // Where a preset has two fields for one setting, the larger one wins: 0.3 and 0 give 0.3.
    engine_->Voice()->changer.Set({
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

// -- How loud the user talks ----------------------------------------------------------------------------------

float ChatSdkBase::SpeakVolume() const { return engine_ ? engine_->Voice()->Level() : 0; }

void ChatSdkBase::Update() {
    const double interval = ChatVoiceSystem::access->ispush ? 1 : 0.5; // seconds
    // toldAt_ moves only when something is told, so after a long silence the first frame with an
    // open microphone reports at once.
    if (Clock::SinceStart() >= toldAt_ + interval)
        TellVolume(SpeakVolume());
}

// To the room; games hear it here, and tell the others themselves.
void ChatSdkBase::TellVolume(float volume) {
    if (!talks_ || tries_ || !IsJoinVoice())
        return;
    toldAt_ = Clock::SinceStart();
    if (ChatVoiceSystem::access->ispush)
        ChatVoiceSystem::PushVoice(true, volume);
    else
        Watcher::Dispatch(MessageTypes::voicevolumechange, volume);
}

// -- A try ----------------------------------------------------------------------------------------------------

bool ChatSdkBase::Try() { return engine_ && Open(talks_, true); }

void ChatSdkBase::TestStopRecord() {
    if (!tries_)
        return;
    // Goes back to what was before the try: who was talking stays open and is published again,
    // otherwise the microphone closes.
    Open(talks_, false);
    EnableInEarMonitoring(false);
}
