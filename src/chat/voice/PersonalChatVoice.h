// PersonalChatVoice: the user's own voice in a room, and what they hear of the others. The service that the
// room uses carries it.
//
//   PersonalChatVoice::Instance()->ChangeMuteStaus(true, {this, &KtvView::OnMicrophone});
//
// Not in use yet: ReloadActiveVoice, GetMixingVolume, SrtartRecord.
#pragma once

#include "chat/voice/AgoraSDKConfig.h"
#include "chat/voice/ChatVoiceSystem.h"
#include "chat/voice/ZeGoSDKConfig.h"
#include "core/Singleton.h"
#include "core/util/Latest.h"

class PresetEffect2;

ENUM(MusicPlayState, Start, End, Pause, Resume)
ENUM(GameStateEnum, pause, resume)

class PersonalChatVoice final : public AnimatorEditor::SingleModel<PersonalChatVoice> {
    DESCRIBED(PersonalChatVoice)

    // Joins the channel of ChatVoiceSystem::access. `voice_vip`: from which level on one may talk.
    void ActiveVoice(ChatSdkPlatForm chatSdk, int voice_vip, bool PushPersonState,
                     const Callback<bool>& callback, ZegoChatType chatType,
                     MicrophoneIs microphone = MicrophoneIs::Closed);
    void LeaveChannel();
    void ReloadActiveVoice(bool isActive, const Callback<bool>& callback);

    // -- Microphone and speaker -------------------------------------------------------------------------
    // Opens or closes it, for whoever wants that; `act` hears whether it is open.
    void ChangeMuteStaus(bool isstatus, const Callback<bool>& act);
    bool GetVoiceState() const;
    float GetMixingVolume() const; // how loud the user talks
    void EnableInEarMonitoring(bool state);
    void MuteAllOtherUserStream(bool muteAll);
    bool HearsOthers() const { return hearsOthers_; }
    void MuteUsersStream(bool mute, const std::vector<std::string>& uids,
                         const Callback<bool>& isSucc);
    void UpVoicetimeReset(); // the user takes or gives up a seat now
    static float NowTime();

    // -- Music under the voice --------------------------------------------------------------------------
    void MusicStart(const Callback<bool>& act, const std::string& Path, bool isAux);
    void MusicStop(bool isAux);
    void MusicPuase(const Callback<bool>& act);
    void MusicResume(const Callback<bool>& act);
    void MediaPlayerSetVolume(float progress);
    void SetPlaySpeed(float speed);
    void MediaPosition(std::uint64_t position, const Callback<bool>& callback);
    void SetAudioTrackIndex(bool has_original, unsigned index);
    void ISHaveHighSong(const std::string& songid, const Callback<std::string>& callback);

    // -- Effects and recordings -------------------------------------------------------------------------
    void StartAudioEffect(unsigned audioEffectID, const std::string& path, unsigned playCount,
                          bool isPublishOut, const Callback<bool>& callback);
    void StopAudioEffect(unsigned audioEffectID);
    void SetVoiceChangerParam(const Shared<PresetEffect2>& presetEffect);
    void SrtartRecord(const std::string& url); // into that file
    void TestStartRecord(int seconds);
    void TestStopRecord();
    void LoadLocalResource(const Callback<bool>& callback); // the last test, for MusicStart
    void StartRecordingCapturedData(const std::string& path);
    void SayNobodyHears(); // without a microphone, or if it isn't allowed; only once
    void SayItAgain() { hasSaid_ = false; } // after a tap it may be said again

    Ref<ZeGoSDKConfig> zeGoSDKConfig;
    ZeGoSDKConfig* Zego() const; // the service that has the songs; none unless the room uses it

    bool PersonalStopMic = false; // the user may neither talk nor write in this room
    bool IsUpperWheat = false;    // sits on a microphone seat
    float UpVoicetime = 0;        // when they took the seat

    Listeners<MusicPlayState> MusicPlayOver, TestRecordMusicOver;
    Listeners<unsigned, MusicPlayState> AudioEffectCallback;
    Listeners<GameStateEnum, bool> GameStateCallBack;
    Listeners<std::uint64_t> playMusicPrograssAct; // where the music is

protected:
    void Created() override;
    void Destroyed() override;
    void PerFrame() override;
    void AppPaused(bool isPaused) override;

private:
    bool MayTalk() const;
    void AskForMicrophone(const Callback<bool>& answered);
    void Record(int seconds, const std::string& path);

    Ref<AgoraSDKConfig> agoraSDKConfig;
    Ref<ChatSdkBase> service_; // one of both: of this room, or the last one
    int vipOpenLevel = 0;
    bool hasSaid_ = false;
    bool hearsOthers_ = true; // in this room, whichever of its channels the user is in
    Latest microphone_{this};
};
