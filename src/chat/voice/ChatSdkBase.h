// ChatSdkBase: a service that carries the voices of a room. There are two, and the server says which one a room uses.
// PersonalChatVoice keeps that to itself, except from songs: only the second brings them along.
#pragma once

#include "chat/voice/ChatVoiceSystem.h"

namespace engine {
class VoiceEngine;
}
class PresetEffect2;

class ChatSdkBase : public Object {
    DESCRIBED(ChatSdkBase)

    // -- Into a channel and out of it ---------------------------------------------------------------------
    // Into the one of ChatVoiceSystem::access. `joined` hears whether the user is in, unless they leave before.
    virtual void Join(ZegoChatType type, MicrophoneIs microphone, const Callback<bool>& joined);
    virtual void LeaveChannel(); // closes the microphone, too
    bool IsJoinVoice() const;

    // -- Microphone and speaker ---------------------------------------------------------------------------
    void MuteButtonTapped(bool isOpen, const Callback<bool>& act); // `act` hears whether it is open
    bool isMicState() const { return talks_; }
    void MuteSpeaker(bool mute); // the others
    bool isSpeakerState() const; // they are heard
    void MuteSomeOneSpeaker(const std::vector<std::string>& uids, bool mute);
    void EnableInEarMonitoring(bool on); // the user hears themselves
    void ChangeVoice(const PresetEffect2& preset);

    // -- How loud the user talks, 0 to 1 --------------------------------------------------------------------
    float SpeakVolume() const;
    virtual void Update(); // every frame: tells the others
    void TellVolume(float volume);

    // -- A try, which nobody else hears -----------------------------------------------------------------------
    // The user hears themselves `seconds` later; or at once, and again from the `file`.
    virtual void TestStartRecord(int seconds, const std::string& file) = 0;
    virtual void TestStopRecord();

    // -- Music under the voice --------------------------------------------------------------------------------
    // `act` hears whether it was taken. `isAux`: the others hear it, too.
    virtual void MusicStart(const Callback<bool>& act, const std::string& path, bool isAux) = 0;
    virtual void MusicStop(bool isAux) = 0;
    virtual void MusicPause(const Callback<bool>& act) = 0;
    virtual void MusicResume(const Callback<bool>& act) = 0;

protected:
    explicit ChatSdkBase(float loudness) : loudness_(loudness) {}
    void Ending() override;
    bool Try(); // opens the microphone; false when it is refused

    Ref<engine::VoiceEngine> engine_; // from the first channel on

private:
    void Begin();
    bool Open(bool talks, bool tries);
    void TapVoiceVolume();

    const float loudness_; // of the others; above 1, to hear quiet people too
    std::string ticket_;   // to the channel; "" outside
    // Whom the microphone is open for: the others, or the user alone, who then goes on talking.
    bool talks_ = false, tries_ = false;
    double toldAt_ = 0; // when the others heard last how loud it is
};
