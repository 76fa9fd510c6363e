// What goes with the voice: PersonalChatVoice's music, effects and recordings.
#include "chat/presets/PresetEffect2.h"
#include "chat/voice/PersonalChatVoice.h"
#include "engine/files/Files.h"

using engine::Files;

// -- Music ----------------------------------------------------------------------------------------------------
// Speed, place and tracks, effects and files are there where Zego() is.

void PersonalChatVoice::MusicStart(const Callback<bool>& act, const std::string& Path, bool isAux) {
    // Starting, stopping, pausing and resuming go straight to service_, whichever service is in
    // use, so service_ has to be there before any of them is called.
    service_->MusicStart(act, Path, isAux);
}
void PersonalChatVoice::MusicStop(bool isAux) { service_->MusicStop(isAux); }
void PersonalChatVoice::MusicPuase(const Callback<bool>& act) { service_->MusicPause(act); }
void PersonalChatVoice::MusicResume(const Callback<bool>& act) { service_->MusicResume(act); }

void PersonalChatVoice::MediaPlayerSetVolume(float progress) {
    // The cast drops the fraction, so 45.9 becomes 45. Without Zego() the call does nothing and
    // the volume isn't kept for later.
    if (auto* zego = Zego())
        zego->MediaPlayerSetVolume(int(progress));
}
void PersonalChatVoice::SetPlaySpeed(float speed) {
    if (auto* zego = Zego())
        zego->MediaPlayerSetPlaySpeed(speed);
}
void PersonalChatVoice::MediaPosition(std::uint64_t position, const Callback<bool>& callback) {
    // The callback is called only where Zego() is. There it hears false if the position lies
    // behind the end of the music.
    if (auto* zego = Zego())
        zego->MediaPosition(position, callback);
}
void PersonalChatVoice::SetAudioTrackIndex(bool has_original, unsigned index) {
    // The bool arrives there as 1 or 0, and only 1 switches the track. With has_original false the
    // player stays on the track it has.
    if (auto* zego = Zego())
        zego->SetAudioTrackIndex(has_original, index);
}
void PersonalChatVoice::ISHaveHighSong(const std::string& songid,
                                       const Callback<std::string>& callback) {
    // Both branches lead to an answer, so a caller can wait for the callback whichever service is
    // in use.
    if (auto* zego = Zego())
        zego->ISHaveHighSong(songid, callback);
    else
        callback("");
}

// -- Effects ----------------------------------------------------------------------------------------------------

void PersonalChatVoice::StartAudioEffect(unsigned audioEffectID, const std::string& path,
                                         unsigned playCount, bool isPublishOut,
                                         const Callback<bool>& callback) {
    // playCount is the number of times it is heard, not of repeats. Where Zego() is missing, the
    // answer false comes before the call returns.
    if (auto* zego = Zego())
        zego->StartAudioEffect(audioEffectID, path, playCount, isPublishOut, callback);
    else
        callback(false);
}
void PersonalChatVoice::StopAudioEffect(unsigned audioEffectID) {
    if (auto* zego = Zego())
        zego->StopAudioEffect(audioEffectID);
}

void PersonalChatVoice::SetVoiceChangerParam(const Shared<PresetEffect2>& presetEffect) {
    // A null preset leaves the voice as it is; it doesn't reset it.
    if (presetEffect)
        service_->ChangeVoice(*presetEffect);
}

// -- Recordings ---------------------------------------------------------------------------------------------------

static std::string TestFile() { return Files::DataFolder() + "/audio/testRecord.aac"; }

void PersonalChatVoice::Record(int seconds, const std::string& path) {
    // The recording starts from the answer about the microphone, perhaps long after this call has
    // returned, so seconds and path are captured by value. After a refusal nothing is recorded.
    AskForMicrophone({this, [=, this](bool isAllowed) {
                          if (isAllowed)
                              service_->TestStartRecord(seconds, path);
                      }});
}

void PersonalChatVoice::SrtartRecord(const std::string& url) {
    // Zego() is checked before Record, so that nobody is asked for the microphone in vain. The 0
    // sets no limit there, as that service ignores the seconds.
    if (Zego())
        Record(0, url);
}
void PersonalChatVoice::StartRecordingCapturedData(const std::string& path) {
    if (auto* zego = Zego())
        zego->StartRecordingCapturedData(path);
}

void PersonalChatVoice::TestStartRecord(int seconds) {
    (void)Files::RemoveFile(TestFile()); // an old one mustn't play if the microphone is refused
    Record(seconds, TestFile());
}
void PersonalChatVoice::TestStopRecord() {
    microphone_.Next();
    service_->TestStopRecord();
}
void PersonalChatVoice::LoadLocalResource(const Callback<bool>& callback) {
    // This has to be the same path that TestStartRecord used: the player compares it with the last
    // recorded file and then reports the end to TestRecordMusicOver instead of MusicPlayOver. Its
    // answer is 0 for loaded and 1 for failed, which becomes true and false here.
    if (auto* zego = Zego())
        zego->LoadResource(TestFile(), Callback<int>([=](int error) { callback(error == 0); }));
}
