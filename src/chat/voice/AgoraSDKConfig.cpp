/*
 * Mixes one song at a time into the user's voice, and lets users hear themselves for a test. The
 * engine belongs to ChatSdkBase and a song needs it, so the song is dropped before the engine
 * goes. MusicStart loads a song, then mixes it in and plays it; DropMusic takes it out again,
 * whether it ended, failed to load, was stopped or was replaced by the next one.
 */
#include "chat/voice/AgoraSDKConfig.h"

#include "chat/voice/AudioDeviceCheck.h"
#include "chat/voice/PersonalChatVoice.h"
#include "engine/voice/MusicPlayer.h"
#include "engine/voice/VoiceEngine.h"

DESCRIBE(AgoraSDKConfig, ChatSdkBase)

void AgoraSDKConfig::LeaveChannel() {
    DropMusic();
    ChatSdkBase::LeaveChannel();
}
void AgoraSDKConfig::Ending() {
    // The song goes first: DropMusic still needs engine_, which the base destroys.
    DropMusic();
    if (audioDeviceCheck)
        DestroyNow(audioDeviceCheck);
    ChatSdkBase::Ending();
}

void AgoraSDKConfig::TestStartRecord(int seconds, const std::string&) {
    // False without an engine or when the microphone is refused; nothing is monitored then.
    if (Try())
        engine_->Voice()->Monitor(float(seconds));
}

void AgoraSDKConfig::CheckVioceDevice(int intervalInSeconds) {
    if (!audioDeviceCheck)
        audioDeviceCheck = Create<AudioDeviceCheck>();
    if (audioDeviceCheck->GetDeviceCount() > 0)
        audioDeviceCheck->LoadAudio(0, intervalInSeconds);
}

// -- Music --------------------------------------------------------------------------------------------------------

void AgoraSDKConfig::MusicStart(const Callback<bool>& act, const std::string& path, bool) {
    DropMusic();
    if (!engine_)
        return act(false);
    music_ = Create<engine::MusicPlayer>();
    // The song is dropped before the listeners hear of its end, so that a new one started by a
    // listener isn't dropped in its place.
    music_->ended.Add({this, [this] {
                           Log::Info("播放完毕");
                           DropMusic();
                           PersonalChatVoice::Instance()->MusicPlayOver(MusicPlayState::End);
                       }});
    music_->Load(path, {this, [=, this](const Result<void>& loaded) {
                            if (!loaded) {
                                Log::Warning(loaded.error());
                                DropMusic();
                                return act(false);
                            }
                            engine_->Voice()->Mix(music_->Source());
                            music_->Play();
                            act(true);
                        }});
}
void AgoraSDKConfig::DropMusic() {
    if (!music_)
        return;
    engine_->Voice()->Unmix(music_->Source());
    Destroy(std::exchange(music_, nullptr));
}
void AgoraSDKConfig::MusicStop(bool) { DropMusic(); }

void AgoraSDKConfig::MusicPause(const Callback<bool>& act) {
    if (!music_ || !music_->IsPlaying())
        return act(false);
    music_->Pause();
    act(true);
}
void AgoraSDKConfig::MusicResume(const Callback<bool>& act) {
    if (!music_ || music_->IsPlaying())
        return act(false);
    music_->Play();
    act(true);
    PersonalChatVoice::Instance()->MusicPlayOver(MusicPlayState::Resume);
}

void AgoraSDKConfig::AdjustaudioMixingVolume(int volume) {
    // 250 is cut to 200 and gives a factor of 2; -5 gives 0.
    if (music_)
        music_->SetVolume(float(std::clamp(volume, 0, 200)) / 100);
}
std::optional<int> AgoraSDKConfig::CurrenAudioPlayPosition() const {
    return music_ ? std::optional(int(music_->Position())) : std::nullopt;
}
