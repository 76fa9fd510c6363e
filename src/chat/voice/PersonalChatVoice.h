// PersonalChatVoice: the user's own voice in a room.
#pragma once

#include "chat/voice/ChatVoiceSystem.h"
#include "core/Singleton.h"

class PersonalChatVoice final : public AnimatorEditor::SingleModel<PersonalChatVoice> {
    DESCRIBED(PersonalChatVoice)

    // Joins the channel of ChatVoiceSystem::access. `voice_vip`: from which level on one may talk.
    void ActiveVoice(ChatSdkPlatForm chatSdk, int voice_vip, bool PushPersonState,
                     const Callback<bool>& callback, ZegoChatType chatType, bool hasSongs,
                     bool hasPlayer);
    void LeaveChannel(bool isReconnect);
    void ChangeMuteStaus(bool isstatus, bool isPush, const Callback<bool>& act); // opens or closes
    void UpVoicetimeReset(); // the user takes or gives up a seat now

    bool IsUpperWheat = false; // sits on a microphone seat
    float UpVoicetime = 0;     // since when
};
