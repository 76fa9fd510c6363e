// ChatSdkBase: a service that carries the voices of a room. PersonalChatVoice owns one of each kind.
#pragma once

namespace engine {
class VoiceEngine;
struct VoiceSound;
} // namespace engine
class PresetEffect2;

class ChatSdkBase : public Object {
    DESCRIBED(ChatSdkBase)

    virtual void DestroySDK(); // with its engine
    virtual void LeaveChannel() { MuteState = {}; }
    void EnableInEarMonitoring(bool on); // the user hears themselves
    void TapVoiceVolume();               // turns the room's music down while somebody can talk
    void ChangeVoice(const PresetEffect2& preset);
    void MuteSomeOneSpeaker(const std::vector<std::string>& uids, bool mute);

    bool IsJoinVoice = false;        // is in a channel
    bool m_IsOpenVoiceState = false; // the user's microphone is open
    float SpeakVolume = 0;           // how loud they talk, 0 to 1
    Callback<bool> MuteState;
    Callback<bool> m_JionOk;        // waits for the way into the channel
    bool IsPush = false;            // whether the room hears of the microphone
    bool closeRemoteStream = false; // the user hears nobody
    std::string _oldchannel, _oldToken;

    void TellSilence(); // the volume is 0, and the microphone stays as it is

protected:
    void Ending() override;
    bool HasEngine() const { return bool(engine_); }
    engine::VoiceEngine& Engine();   // made at the first call
    void OnJoined(bool isIn);        // false: the service doesn't let the user in
    bool SetMicrophone(bool isOpen); // whether it worked
    bool IsMicrophoneOpen() const;
    void TellVolume(); // about once a second to the room, or each time to this client alone

    Ref<engine::VoiceEngine> engine_;

private:
    double toldAt_ = -1; // when the room heard last how loud they talk
};
