// What goes with the voice: PersonalChatVoice's music, effects and recordings.
#include "chat/presets/PresetEffect2.h"
#include "chat/voice/PersonalChatVoice.h"
#include "engine/files/Files.h"

using engine::Files;

// -- Music ----------------------------------------------------------------------------------------------------

void PersonalChatVoice::MusicStart(const Callback<bool>& act, const std::string& Path, bool isAux) {
    if (auto* zego = Zego()) {
        zego->MusicStart(); // plays what was loaded
        if (isAux)
            zego->EnableAux(true);
        return act(true);
    }
    if (Service())
        agoraSDKConfig->StartAudioMixing(act, Path);
}
void PersonalChatVoice::MusicStop(bool isAux) {
    if (auto* zego = Zego()) {
        zego->MusicStop();
        if (isAux)
            zego->EnableAux(false);
    } else if (Service()) {
        agoraSDKConfig->StopAudioMixing();
    }
}
void PersonalChatVoice::MusicPuase(const Callback<bool>& act) {
    if (auto* zego = Zego()) {
        zego->MusicPause();
        act(true);
    } else if (Service()) {
        agoraSDKConfig->PauseAudioMixing(act);
    }
}
void PersonalChatVoice::MusicResume(const Callback<bool>& act) {
    if (auto* zego = Zego()) {
        zego->MusicResume();
        act(true);
    } else if (Service()) {
        agoraSDKConfig->ResumeAudioMixing(act);
    }
}

void PersonalChatVoice::MediaPlayerSetVolume(float progress) {
    if (auto* zego = Zego())
        zego->MediaPlayerSetVolume(int(progress));
}
void PersonalChatVoice::SetPlaySpeed(float speed) {
    if (auto* zego = Zego())
        zego->MediaPlayerSetPlaySpeed(speed);
}
void PersonalChatVoice::MediaPosition(std::uint64_t position, const Callback<bool>& callback) {
    if (auto* zego = Zego())
        zego->MediaPosition(position, callback);
}
void PersonalChatVoice::SetAudioTrackIndex(bool has_original, unsigned index) {
    if (auto* zego = Zego())
        zego->SetAudioTrackIndex(has_original, index);
}
void PersonalChatVoice::ISHaveHighSong(const std::string& songid,
                                       const Callback<std::string>& callback) {
    if (auto* zego = Zego())
        zego->ISHaveHighSong(songid, callback);
    else
        callback("");
}

// -- Effects ----------------------------------------------------------------------------------------------------

void PersonalChatVoice::StartAudioEffect(unsigned audioEffectID, const std::string& path,
                                         unsigned playCount, bool isPublishOut,
                                         const Callback<bool>& callback) {
    auto* zego = Zego();
    if (!zego)
        return callback(false);
    zego->CreateAudioEffectPlayer({zego, [=](bool isThere) {
                                       if (isThere)
                                           zego->StartAudioEffect(audioEffectID, path, playCount,
                                                                  isPublishOut, callback);
                                       else
                                           callback(false);
                                   }});
}
void PersonalChatVoice::StopAudioEffect(unsigned audioEffectID) {
    if (auto* zego = Zego())
        zego->CreateAudioEffectPlayer({zego, [=](bool isThere) {
                                           if (isThere)
                                               zego->StopAudioEffect(audioEffectID);
                                       }});
}

void PersonalChatVoice::SetVoiceChangerParam(const Shared<PresetEffect2>& presetEffect) {
    if (auto* service = Service(); service && presetEffect)
        service->ChangeVoice(*presetEffect);
}

// -- Recordings ---------------------------------------------------------------------------------------------------

static std::string TestFile() { return Files::DataFolder() + "/audio/testRecord.aac"; }

static PerWorld<bool> talkedBefore; // whether the microphone was open before the recording

// The room doesn't hear it.
void PersonalChatVoice::Record(const std::string& path) {
    AskForMicrophone({this, [=, this](bool isAllowed) {
                          auto* zego = Zego();
                          if (!isAllowed || !zego)
                              return;
                          *talkedBefore = zego->isMicState();
                          zego->StopPushStream();
                          zego->MuteButtonTapped(true, RoomHears::Nothing, {});
                          zego->StartRecordingCapturedData(path);
                      }});
}

void PersonalChatVoice::SrtartRecord(const std::string& url) {
    if (Zego())
        Record(url);
}
void PersonalChatVoice::StartRecordingCapturedData(const std::string& path) {
    if (auto* zego = Zego())
        zego->StartRecordingCapturedData(path);
}

void PersonalChatVoice::TestStartRecord(int seconds) {
    if (auto* zego = Zego()) {
        (void)Files::RemoveFile(TestFile()); // an old one mustn't play if the microphone is refused
        zego->EnableInEarMonitoring(true);
        Record(TestFile());
    } else if (Service()) {
        AskForMicrophone({this, [=, this](bool isAllowed) {
                              if (isAllowed && Service() == &*agoraSDKConfig)
                                  agoraSDKConfig->TestStartRecord(seconds);
                          }});
    }
}
void PersonalChatVoice::TestStopRecord() {
    microphone_.Next();
    if (auto* zego = Zego()) {
        zego->StopRecordingCapturedData();
        if (!std::exchange(*talkedBefore, false))
            zego->MuteButtonTapped(false, RoomHears::Nothing, {});
        zego->EnableInEarMonitoring(false);
        zego->StartPushStream();
    } else if (Service()) {
        agoraSDKConfig->TestStopRecord();
    }
}
void PersonalChatVoice::LoadLocalResource(const Callback<bool>& callback) {
    if (auto* zego = Zego())
        zego->LoadResource(TestFile(), Callback<int>([=](int error) { callback(error == 0); }));
}
