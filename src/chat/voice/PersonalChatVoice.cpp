#include "chat/voice/PersonalChatVoice.h"

#include "core/util/DateTime.h"
#include "engine/base/Numbers.h"

DESCRIBE(PersonalChatVoice, AnimatorEditor::SingleModel<PersonalChatVoice>)

void PersonalChatVoice::ActiveVoice(ChatSdkPlatForm, int, bool, const Callback<bool>&, ZegoChatType,
                                    bool, bool) {
    NotYetBuilt();
}
void PersonalChatVoice::LeaveChannel(bool) { NotYetBuilt(); }
void PersonalChatVoice::ChangeMuteStaus(bool, bool, const Callback<bool>&) { NotYetBuilt(); }

// Others compare it with theirs, so it is written like theirs.
void PersonalChatVoice::UpVoicetimeReset() {
    UpVoicetime = engine::ToFloat(FormatDate(LocalNow(), "yyyyMdHms"));
}
