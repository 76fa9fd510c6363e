// ChatVoiceSystem: joins the voices of a room, over the service that the room uses, and tells the room
// whether the user's microphone is open.
//
//   ChatVoiceSystem::ChangeSDKFun(RoomSync::GetInstance()->sceneId, 2, true, {this, &KtvView::OnVoices});
#pragma once

class CustomSceneInfo;

ENUM(ChatSdkPlatForm, Agora, ZEGO)

// Heard by everybody alike, or only by those who stand near.
ENUM(ZegoChatType, defaultAudio, rangeAudio)

// The user's own, where the first service joins a room.
enum class MicrophoneIs { Closed, AsBefore };

class ChatVoiceSystem {
public:
    // "" is the room that is being entered, once the user is in. `source`: who asks; `callback` hears
    // whether the voices are joined.
    static void ChangeSDKFun(const std::string& sceneid, int source, bool PushPersonState,
                             const Callback<bool>& callback,
                             MicrophoneIs microphone = MicrophoneIs::Closed);
    // With settings that are known already.
    static void ChangeSDKFun(const Shared<CustomSceneInfo>& customScene,
                             const std::string& channelid, int voiceVip, bool PushPersonState,
                             const Callback<bool>& callback, ZegoChatType chatType);
    // After the room was entered, maybe again.
    static void ReconnectNet(const std::string& sceneid, int source, bool PushPersonState,
                             const Callback<bool>& callback, MicrophoneIs microphone);
    static void Leave();
    static bool HasChannel(); // also on the way into one, or back
    // The service has ended it: it may have begun anew and know nobody. While the user is in the room, a new
    // way in is asked for, again and again; so is the first one.
    static void OnLost();
    static void ComeBack(); // every frame
    // The user is in the room anew. A way in that was refused before may be asked for again at once.
    static void OnArrival();

    // The user's own microphone, to the room. The first says nothing twice.
    static void PushVoice(bool micStatus, float volume);
    static void PushVoice_N(bool micStatus, float volume);

    // For the services: how to get in, from the last answer. Never stored, never logged.
    struct Access {
        std::string AgoraAppID, Token, channelName, ZEGOAppSign;
        std::uint32_t ZEGOAppID = 0;
        int source = 1;
        MicrophoneIs microphone = MicrophoneIs::Closed;
        bool isReConnect = false, ispush = false, JoinSuccess = false;
        float room_Zego3d_range = 45;
        float currentVolume = 0;
        bool isToldOpen = false; // what others know of the user's microphone
        std::string lostChannel; // the channel to come back to
        Callback<bool> joined;   // hears of that, if the first question got no answer
        double cameBackAt = -60;
    };
    static PerWorld<Access> access;

private:
    static void OnAnswer(const Json& answer, const std::string& sceneid, bool PushPersonState,
                         const Callback<bool>& callback, MicrophoneIs microphone);
};
