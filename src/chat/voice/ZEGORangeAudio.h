// ZEGORangeAudio: the second service where one hears those who stand near, from where they stand. Everybody
// tells the others their place after a move.
#pragma once

#include "chat/voice/ZeGoSDKConfig.h"

class ZEGORangeAudio final : public ZeGoSDKConfig {
    DESCRIBED(ZEGORangeAudio)

    void CreatZeGo(bool PushPersonState, const Callback<bool>& callback, bool hasSongs,
                   bool hasPlayer) override;
    void Update() override;

private:
    void Init() override;
    void OnRoomUserUpdate(const std::string& user, bool isAdded) override;
    void OnIMRecvBroadcastMessage(const std::string& user, const std::string& text);
    void UpdateSelfPosition();

    float timeInterval = 1; // seconds to the next look
    bool isUpdateSelfPosition = true;
    Vector3 told_; // where the others hear the user
};
