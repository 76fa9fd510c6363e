// PersonalChatVoice: the user's own voice in a room.
#pragma once

#include "core/Singleton.h"

class PersonalChatVoice final : public AnimatorEditor::SingleModel<PersonalChatVoice> {
    DESCRIBED(PersonalChatVoice)

    void LeaveChannel(bool isReconnect);

    bool IsUpperWheat = false; // sits on a microphone seat
    float UpVoicetime = 0;     // since when
};
