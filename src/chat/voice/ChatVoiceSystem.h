// ChatVoiceSystem: joins the voices of a room, over the service that the room uses, and tells the room
// whether the user's microphone is open.
//
//   ChatVoiceSystem::ChangeSDKFun(RoomSync::GetInstance()->sceneId, 2, true, {this, &KtvView::OnVoices});
#pragma once

ENUM(ChatSdkPlatForm, Agora, ZEGO)

// Heard by everybody alike, or only by those who stand near.
ENUM(ZegoChatType, defaultAudio, rangeAudio)

// The user's own, on the way into a channel.
enum class MicrophoneIs { Closed, AsBefore };

class ChatVoiceSystem {
public:
    // "" is the room that is being entered, once the user is in. `source`: who asks; `callback` hears
    // whether the voices are joined.
    static void ChangeSDKFun(const std::string& sceneid, int source, bool PushPersonState,
                             const Callback<bool>& callback);
    // The server has said already how to get in: `way` is its answer.
    static void ChangeSDKFun(const Json& way, const std::string& channelid, bool PushPersonState,
                             const Callback<bool>& callback);
    // After the room was entered, maybe again: who is in its voices stays there, and who talked goes on.
    static void ReconnectNet(const std::string& sceneid, int source, bool PushPersonState,
                             const Callback<bool>& callback);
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

    struct Access {
        std::string channelName; // of the voices that the user hears, or is about to
        std::string Token;       // lets the user in there; never stored, never logged
        float room_Zego3d_range = 45;

        // As it was asked for last.
        int source = 1;
        bool ispush = false;

        std::string lostChannel; // the channel to come back to
        Callback<bool> joined;   // hears of that, if the first question got no answer
        double cameBackAt = -60;

        // What others know of the user's microphone.
        bool isToldOpen = false;
        float currentVolume = 0;
    };
    static PerWorld<Access> access;
};
