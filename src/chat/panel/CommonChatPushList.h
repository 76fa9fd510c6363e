// CommonChatPushList: somebody in the room, as the list of people and the plate over the head show them.
#pragma once

class CommonChatPushList final : public Record {
    DESCRIBED(CommonChatPushList)

    enum Role { Owner = 1, Manager, Helper, Guest }; // of sortLeave

    std::string userid, userName;
    std::string selfTexturePath; // the address of the head picture
    int sortLeave = Guest;
    bool MicStatus = false; // the microphone is open
    float MicVolume = 0;    // 0 to 1
    bool MicLink = false;   // holds a microphone seat
    float UpVoicetime = 0;  // since when
    int voicesTold = 0;     // how often they have told this
    int vipLevel = 0, vipEtime = 0;

    // Says something that is no mere noise.
    bool IsTalking() const { return MicStatus && MicVolume > 0.3f; }
};
