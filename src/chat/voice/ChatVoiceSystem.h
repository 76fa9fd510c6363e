// ChatVoiceSystem: joins the voices of a room, over the service that the room uses.
#pragma once

class CustomSceneInfo;

// Heard by everybody alike, or only by those who stand near.
ENUM(ZegoChatType, defaultAudio, rangeAudio)

class ChatVoiceSystem {
public:
    // `callback` hears whether the voices are joined. The last two ask the second service for its
    // songs and its player.
    static void ChangeSDKFun(const Shared<CustomSceneInfo>& customScene,
                             const std::string& channelid, int voiceVip, bool PushPersonState,
                             const Callback<bool>& callback, ZegoChatType chatType, bool hasSongs,
                             bool hasPlayer);
    // After the room was entered. `source`: who asks.
    static void ReconnectNet(const std::string& sceneid, int source, bool PushPersonState,
                             const Callback<bool>& callback, bool isDefault);
};
